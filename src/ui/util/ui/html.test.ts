// @vitest-environment jsdom
import { expect, test } from 'vitest';
import {
  decodeArrows,
  decodeHTML,
  encodeHTML,
  extendSanitizationRules,
  type SanitizeOptions,
  sanitize,
} from './html';

// Runs before the tests and applies to all of them; the rows and tests with kvor-block depend on
// it.
extendSanitizationRules({ elements: ['kvor-block'], attributes: ['columns', 'widget-title'] });

// Each row holds the input, the profile, the expected result and, if needed, options. An unknown
// profile still keeps the basic formatting, and formatOnly drops the heading's tags but keeps its
// text. A paragraph with 600 attributes disappears together with its content, and the id "menu" is
// removed while "Food" stays.
test.each<[string, string, string, SanitizeOptions?]>([
  ['<p onclick="x()">a<script>x()</script></p>', 'basic', '<p>a</p>'],
  ['<p>a <b>b</b></p>', 'unknown', '<p>a <b>b</b></p>'],
  ['<p>a <b>b</b></p><h1>c</h1>', 'formatOnly', '<p>a <b>b</b></p>c'],
  [
    'a<section><h4>b</h4>c<center><i>d</i></center></section><ul><li><dl><dt>e<dd>f</dl></ul>',
    'basic',
    'a<div>b</div><div>c</div><div><i>d</i></div><ul><li><div>e</div><div>f</div></li></ul>',
  ],
  [
    '<main><header><p>a</p></header></main><kvor-block><h4>b</h4></kvor-block><div data-widget-src="c"><h4>d</h4></div>',
    'basic',
    '<p>a</p><kvor-block>b</kvor-block><div data-widget-src="c">d</div>',
  ],
  ['Q&A <b>bold</b><img src=x onerror=x()>', 'flat', 'Q&amp;A bold'],
  [
    '<a href="ixaemployeeapp://a" data-id="1">a</a>',
    'basic',
    '<a href="ixaemployeeapp://a" data-id="1">a</a>',
  ],
  ['<a href="java\nscript:x()">a</a>', 'formatOnly', '<a>a</a>'],
  ['<h2 id="menu">a</h2><h2 id="Food">b</h2>', 'basic', '<h2>a</h2><h2 id="Food">b</h2>'],
  [`<p ${Array.from({ length: 600 }, (_, index) => `a${index}`).join(' ')}>a</p>b`, 'basic', 'b'],
  ['<iframe src="https://v.example" allowfullscreen=""></iframe>', 'basic', ''],
  [
    '<iframe src="https://v.example" allowfullscreen=""></iframe>',
    'basic',
    '<iframe src="https://v.example" allowfullscreen=""></iframe>',
    { allowIFrame: true },
  ],
  ['<!-- a --><p>b</p>', 'basic', '<!-- a --><p>b</p>', { allowComments: true }],
  ['a<br>b<p>&nbsp;</p><br><br>', 'basic', 'a<br>b', { removeTrailingNewLines: true }],
  ['<kvor-block columns="2">a</kvor-block>', 'basic', '<kvor-block columns="2">a</kvor-block>'],
  ['<kvor-block columns="2">a</kvor-block>', 'flat', 'a'],
  ['<b>"a"</b>', 'flat', '&quot;a&quot;', { encodeHTML: true }],
])('sanitises %j to %s', (html, profile, result, options) => {
  expect(sanitize(html, profile, options)).toBe(result);
});

// None of the 300 unclosed sections may remain around the 2000 paragraphs, so the expected result
// is just the paragraphs.
test('reads countless nested sections in linear time', () => {
  const lines = '<p>a</p>'.repeat(2000);
  // In quadratic time this takes minutes, and the test times out.
  expect(sanitize('<section>'.repeat(300) + lines)).toBe(lines);
});

// The values contain character sequences that also end comments and similar markup. Plain text is
// read back with decodeArrows, whereas the JSON value is only parsed, so whatever replaces its
// arrows has to be something JSON.parse resolves by itself.
test('arrows in widget settings survive sanitising', () => {
  const settings = { text: 'All news -->', data: '[{"title":"Before --> [after]>"}]' };
  const element = document.createElement('div');
  for (const [name, value] of Object.entries(settings))
    element.setAttribute(`data-widget-conf-${name}`, value);
  // Sanitised twice, to show that a second pass does not change the values again.
  element.innerHTML = sanitize(sanitize(element.outerHTML));
  const { widgetConfText, widgetConfData } = (element.firstElementChild as HTMLElement).dataset;
  expect(decodeArrows(widgetConfText ?? '')).toBe(settings.text);
  expect(JSON.parse(widgetConfData ?? '')).toEqual(JSON.parse(settings.data));
});

// Texts such as "Data: ..." or "Java Script: ..." start like a URL scheme but are only titles, so
// they must be kept. The result is compared with the browser's own serialisation, so even the
// escaping has to be the same.
test.each([
  ['figure', 'title', 'Before --> after, "A&B" [x]>'],
  ['img', 'alt', 'Data: the quay in figures'],
  ['kvor-block', 'widget-title', 'Java Script: </title> & <!-- more -->'],
  ['kvor-block', 'columns', 'Any attribute of a block -->'],
])('the text of <%s %s="%s"> survives sanitising', (tag, name, text) => {
  const element = document.createElement(tag);
  element.setAttribute(name, text);
  expect(sanitize(element.outerHTML)).toBe(element.outerHTML);
});

// One URL ends like a comment, the other has a noncharacter inside the scheme's name. In both
// cases the attribute goes and its element stays, also for the block's own attribute. The id
// counts as "menu" despite the extra character and is removed too.
test.each(['javascript:x()//-->', 'java\uFDD3script:x()'])('a text cannot hide the script URL %j', url => {
  const html = `<a href="${url}">a</a><kvor-block columns="${url}"></kvor-block><b id="men\uFDD3u">b</b>`;
  expect(sanitize(html)).toBe('<a>a</a><kvor-block></kvor-block><b>b</b>');
});

// 50,000 tags that are opened but never finished, about 150,000 characters, have to be handled
// within a second and leave only the text before them.
test('removes trailing blank lines in linear time', () => {
  const begin = performance.now();
  expect(sanitize(`a${'<p '.repeat(50_000)}`, 'basic', { removeTrailingNewLines: true })).toBe('a');
  expect(performance.now() - begin).toBeLessThan(1000);
});

// A number or null gives an empty string instead of an exception.
test('returns an empty string for other values', () => {
  expect([sanitize(5), sanitize(null), sanitize('')]).toEqual(['', '', '']);
});

test('does not encode or decode entities twice', () => {
  // Only the bare ampersand in "Q&A" is encoded; the entities that are already there stay as they
  // are.
  expect(encodeHTML('Q&A &amp; &#39; <a/>')).toBe('Q&amp;A &amp; &#39; &lt;a&#x2F;&gt;');
  // Just one level is decoded, so an encoded ampersand followed by "lt;" becomes an entity and not
  // a bracket. The hexadecimal form is decoded with a capital C and left alone with a small one.
  expect(decodeHTML('&amp;lt; &lt; &#x3C; &#x3c; &raquo; &#38;')).toBe('&lt; < < &#x3c; » &');
});
