// @vitest-environment jsdom

import { beforeEach, expect, test, vi } from 'vitest';
import { serializeAttributesBare } from '~/testing/bareAttributes';
import { sanitize } from '../ui/html';
import text from '.';

/**
 * Checks the text functions through the default export of this folder, by comparing complete
 * output strings with fixed ones. The setup before each test fixes the clock and puts stubs for
 * translation and session into the global `we`. The translation stub returns its key, so results
 * contain keys such as date.month.3 in place of month names. `language` is shared state that the
 * stub reads at the time of the call, so a test can still switch it after the setup has run.
 */
let language = 'en';
beforeEach(() => {
  language = 'en';
  // Months count from 0, so now is 10 March 2024, 16:00 local time. The relative dates below
  // depend on it.
  vi.useFakeTimers({ now: new Date(2024, 2, 10, 16, 0) });
  Object.assign(we, {
    i18n: { get: (key: string) => key, getClientLanguage: () => ({ key: language }) },
    authMgr: { getWebURL: () => 'https://kvor.example', isPrivilegedArea: () => false },
  });
});

test.each([
  [new Date(2024, 2, 5, 14, 30), {}, 'date.month.3 5 14:30'],
  [new Date(2023, 2, 5, 14, 30), { includeTime: false }, 'date.month.short.3 5 2023'],
  [new Date(2024, 2, 10, 14, 0), { relative: true, includeTime: false }, 'date.today '],
  [new Date(2024, 2, 9, 0, 30), { relative: true, includeTime: false }, 'date.yesterday '],
  [new Date(2024, 2, 17, 9, 0), { relative: true, includeTime: false }, 'date.month.3 17'],
  [new Date(2024, 2, 6, 9, 0), { relative: true, includeTime: false }, 'date.month.3 6'],
  ['', {}, ''],
])('formats the date %s with %j', (date, options, result) => {
  const written = text.formatDate(date, options);
  // Accepts a 12-hour clock too: whatever follows the time is cut off, and a leading "2:" becomes
  // "14:", so "2:30 PM" is compared as "14:30".
  expect(written.replace(/(\d+:\d+).*$/, (_all, time) => time.replace(/^2:/, '14:'))).toBe(result);
});

test('German dates start with the day', () => {
  language = 'de';
  const date = new Date(2024, 2, 5);
  expect(text.formatDate(date, { includeTime: false, wrapped: true })).toBe(
    '<span class="day">5. </span><span class="month">date.month.3</span>',
  );
});

/**
 * `kind` needs its leading blank, because it is joined directly to "clickable".
 */
const link = (kind: string, href: string, content: string) =>
  `<a class="clickable${kind}" href="${href}" target="_blank" rel="noopener noreferrer">${content}</a>`;

// The rows fix where a URL ends. A final full stop stays outside the link, as do &gt; and &nbsp;,
// since the text is already encoded. A closing bracket stays inside if the address also has an
// opening one. An "@" in the query of a web address must not turn it into a mailto link.
test.each([
  ['See www.a.example.', `See ${link(' link-external', 'http://www.a.example', 'www.a.example')}.`],
  ['ada@a.example', link(' link-external', 'mailto:ada@a.example', 'ada@a.example')],
  [
    'https://site.example/?to=a@b.example',
    link(' link-external', 'https://site.example/?to=a@b.example', 'https://site.example/?to=a@b.example'),
  ],
  [
    '&lt;https://a.example/x&gt; yes',
    `&lt;${link(' link-external', 'https://a.example/x', 'https://a.example/x')}&gt; yes`,
  ],
  ['www.a.example&nbsp;now', `${link(' link-external', 'http://www.a.example', 'www.a.example')}&nbsp;now`],
  [
    'https://a.example/Foo_(bar)',
    link(' link-external', 'https://a.example/Foo_(bar)', 'https://a.example/Foo_(bar)'),
  ],
])('links the URLs in %j', (source, result) => {
  expect(text.parseURLs(source)).toBe(result);
});

test('searches a very long word for URLs in linear time', () => {
  const word = 'a'.repeat(300_000);
  // In quadratic time this takes minutes, and the test times out.
  expect(text.parseURLs(word)).toBe(word);
});

// A line break becomes a blank between Latin words, but disappears between block tags and between
// Chinese or Japanese characters, which are written without blanks. It remains a blank next to
// "Ada" and before a bullet or single dash, while the double dash "——" joins the text before it.
test.each([
  ['<p\nclass="a"\r\n  id="b">a  b\n</p>&nbsp;', '<p class="a" id="b">a b</p>'],
  ['The quick\r\nbrown\n<b>fox</b>\n<s>jumps</s>', 'The quick brown <b>fox</b> <s>jumps</s>'],
  ['<ul>\n<li>\n<a>\na</a></li>\n</ul>\nb\n', '<ul><li><a>a</a></li></ul>b'],
  ['<a><img></a>\n<a><img></a>\n<img>', '<a><img></a><a><img></a><img>'],
  ['社員\n食堂', '社員食堂'],
  [
    '请在\n<b>周五</b>\n之前\n“提交”\n——\n谢谢\n<b>Ada</b>\n“说”',
    '请在<b>周五</b>之前“提交”——谢谢 <b>Ada</b> “说”',
  ],
  ['谢谢\n……', '谢谢……'],
  ['议程：\n• 安全检查\n•食堂\n– 谢谢\n— 再见', '议程： • 安全检查 •食堂 – 谢谢 — 再见'],
])('line breaks in %j separate only words and attributes', (html, result) => {
  expect(text.cleanString(html)).toBe(result);
});

test('converts markup to plain text, with names for media', () => {
  serializeAttributesBare();
  // The ">" inside the quoted title must not end the tag, or `b">c` would be left over.
  expect(text.stripTags('<b title="a>b">c</b>')).toBe('c');
  const menu =
    'Gate 4<br>closed<h2>Monday</h2><table><tr><td>Soup</td><td>Fish</td></tr></table><p>b</p><ul><li>c</li></ul>';
  expect(text.stripTags(menu, { cleanWhitespace: true })).toBe('Gate 4 closed Monday Soup Fish b c');
  // Elements limited to a group are dropped with their content. An empty condition limits nothing,
  // so "All" remains.
  const forMembers =
    '<i-box group-visibility-onlyif="g">x</i-box><div data-widget-visible-unless-groups="g">x</div><p group-visibility-unless="">All</p>';
  expect(text.stripTags(forMembers, { cleanWhitespace: true })).toBe('All');
  const attachment =
    '<a class="attachment"><div class="inner"><div class="type">PDF</div><div>Report</div></div></a>';
  expect(text.stripTags(attachment, { convertOwnTags: true, cleanWhitespace: true })).toBe(
    '«rendering.attachment "Report"»',
  );
});

// Tags do not count: 10 characters of "One two three four" end in "three", so the cut moves back
// to "One two", and the open tags are closed after the suffix. A single long word is cut inside.
// Each emoji takes two UTF-16 units, so a limit of 3 keeps one whole emoji, not half of the
// second. Chinese text may be cut between characters, but "Windows" within it stays whole or goes.
test.each([
  ['<p>One <b>two three</b> four</p>', 10, {}, '<p>One <b>two [...]</b></p>'],
  ['<p>One <b>two three</b> four</p>', 10, { wordBreak: true }, '<p>One <b>two th [...]</b></p>'],
  ['<p>One <b>two three</b> four</p>', 10, { preserveTags: false, suffix: '…' }, 'One two…'],
  ['Donaudampfschifffahrt', 5, {}, 'Donau [...]'],
  ['😀😀😀', 3, {}, '😀 [...]'],
  ['各位同事，大家好！新的食堂今天开门', 12, {}, '各位同事，大家好！新的食 [...]'],
  ['各位同事 Windows更新', 9, {}, '各位同事 [...]'],
  ['各位同事 Windows更新', 12, {}, '各位同事 Windows [...]'],
  ['<p>Short</p>', 10, {}, '<p>Short</p>'],
  [`a${'<br>'.repeat(100)}b`, 300, {}, `a${'<br>'.repeat(39)} [...]`],
])('limits %s to %d characters with %j', (html, limit, options, result) => {
  expect(text.limitStringLength(sanitize(html), limit, options)).toBe(result);
});

test('creates slugs, compares strings, and parses phone numbers and URLs', () => {
  const names = ['Müller GmbH', 'Müller & Co. KGaA', 'Hello World', 'Straße-Bau AG', 'Acme Inc.'];
  expect(names.map(text.createSlug)).toEqual(['mueller', 'mueller', 'helloworld', 'strasse-bau', 'acme']);
  expect(text.getStrDiff('hello world', 'hello')).toEqual([' world']);
  // With equal lengths the second text counts as the longer one, so "d" is reported. The "c" left
  // over from the first is dropped, because a remainder needs at least two characters.
  expect(text.getStrDiff('abc', 'abd')).toEqual(['d']);
  expect(text.trimPhoneNumber('+49 (30) 12-34')).toBe('+49301234');
  // Blanks around the URL are ignored, but further words after it are not.
  expect([text.isURL(' https://a.example '), text.isURL('https://a.example now')]).toEqual([true, false]);
  const file = 'https://a.example/files/Report.PDF?x=1';
  expect([text.getUrlFileParts(file, 'name'), text.getUrlFileParts(file, 'extension')]).toEqual([
    'Report.PDF',
    'PDF',
  ]);
});

// Entities are decoded once only, so &amp;lt; becomes &lt; and not "<". A "<" that starts no real
// tag stays as text. Direction overrides are removed unless U+202D has its closing U+202C, and of
// 900 combined accents 8 remain.
test.each([
  ['Sailing &amp; Sport', 'Sailing & Sport'],
  ['Caf&eacute; &ndash; K&uuml;che', 'Café – Küche'],
  ['Lead &lt;Terminal 2&gt;', 'Lead <Terminal 2>'],
  ['&amp;lt;b&amp;gt;', '&lt;b&gt;'],
  ['<b>Bold</b> move<script>alert(1)</script>', 'Bold move'],
  ['<a title="5 > 4" href=x>Tide<br>table</a><p>now</p>', 'Tide table now'],
  ['<North &amp; South> <i>now</i>', '<North & South> now'],
  ['a<b &amp; b<c <i>now</i>', 'a<b & b<c now'],
  ['Ada \u202Ednarb', 'Ada dnarb'],
  ['A&#x202E;da', 'Ada'],
  ['\u202D+971 50\u202C \u202DAda', '\u202D+971 50\u202C Ada'],
  [`A${'\u0301'.repeat(900)}da`, `A${'\u0301'.repeat(8)}da`],
])('decodes %j as %j', (value, expected) => {
  expect(text.toPlainText(value)).toBe(expected);
});

// HTML parsers also decode some entities without a semicolon: "&notes" would turn into "¬es" and
// "&region" into "®ion". These inputs must pass through both functions unchanged.
test.each([
  'Lead <Terminal 2>',
  'Parts&notes',
  'a&notit; b',
  '?port=HB&region=north',
  'if a<b holds',
  'if a<b ="',
  'Ada <ada@example.org>',
  'Berth 5\nGate  7',
])('stores and shows %j as it was typed', typed => {
  expect(text.toPlainText(typed)).toBe(typed);
  expect(text.toStoredText(typed)).toBe(typed);
});

test('encodes typed tags and entities, so that they are shown as typed', () => {
  for (const typed of ['Use <b> & <i>', 'Write &amp; for &']) {
    // The stored form has to differ here, since reading the typed text directly would drop the
    // tags or decode &amp;.
    expect(text.toStoredText(typed)).not.toBe(typed);
    expect(text.toPlainText(text.toStoredText(typed))).toBe(typed);
  }
});

test('a shortened text ends its override of the direction', () => {
  // The cut loses the closing U+202C. An override left open would also impose its direction on the
  // text shown after it.
  expect(text.limitText('Call \u202D+971 50 123\u202C', 13)).toBe('Call +971 50 [...]');
});

test.each([
  ['blanks', `Café – &amp; bar${' '.repeat(100_000)}x`],
  ['unclosed tags', `&amp; ${'<a =""="'.repeat(20_000)}x`],
])('decodes a long run of %s in linear time', (_content, value) => {
  const begin = performance.now();
  // Each value has a single &amp;, so that is the whole expected change: the blanks are not
  // merged, and the unfinished tags stay as text.
  expect(text.toPlainText(value)).toBe(value.replace('&amp;', '&'));
  expect(performance.now() - begin).toBeLessThan(1000);
});

test('shortens a word of millions of joined letters', () => {
  // The word has no blank to cut at, so it is cut inside, at 5000 characters.
  expect(text.toPlainText('\u0645'.repeat(5_000_000))).toHaveLength(5000);
});
