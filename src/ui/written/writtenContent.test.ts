// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { extendSanitizationRules } from '../util/ui/html';
import {
  editedUpdate,
  showWritten,
  writtenArticle,
  writtenComment,
  writtenMessage,
  writtenPage,
  writtenUpdate,
} from './writtenContent';

// Sends markup through the writers and compares the exact result, because a text is either
// cleaned, kept as it is or replaced as a whole by one sentence. The custom elements and
// attributes of the inputs are registered once, while the module loads, and the app is set up
// again before each test. The tables cover cleaning for the editor, classes and link targets,
// large texts that must survive, and texts just or far beyond a limit.
extendSanitizationRules({
  elements: ['mention-block', 'embedded-block'],
  attributes: ['user-id', 'label', 'url', 'autoplay', 'loop'],
});
// `void` discards the result, since Vitest would call a function returned from this hook as a
// cleanup.
beforeEach(() => void setUpApp());

const media =
  '<div class="media-box"><img src="a.png" data-src="a.png"><a class="attachment plugin pdf" href="a.pdf">' +
  '<span class="inner"><span class="title">a</span></span></a><div class="picture-gallery two" data-type="slideshow">' +
  '<figure class="gallery-image" data-src="b.png" style="background-image: url(&quot;b.png&quot;);"></figure></div>' +
  '<div class="video" data-url="a.mp4" data-html="%3Cvideo%3E"><div class="blocker"></div></div></div>';
/** Older updates have these in their media box. */
const olderMedia =
  '<div class="media-box"><figure data-src="b.png" style="background-image: url(&quot;b.png&quot;);"></figure>' +
  '<a class="video" href="a.mp4" data-html="%3Cvideo%3E" style="background-image: url(&quot;b.png&quot;);"></a></div>';

// A row with one value must come out unchanged. Limits apply after buttons are unwrapped and text
// nodes are joined: `c` has 7 marks, the button adds 2, and the 9 are cut to 8. In the table,
// `colspan="2"` stays because it is not above 20, while the row span of 65534 goes, as does the
// height, which only media keep.
test.each([
  [media],
  [olderMedia],
  ['<p><b>a</b> <mention-block user-id="1">@b</mention-block> <a href="/c" class="user-mention">@c</a></p>'],
  [
    '<div data-widget-src="internal://x" data-widget-conf-a="1"><p>{{user.id}}</p></div>',
    '<div><p>{{user.id}}</p></div>',
  ],
  ['<embedded-block url="//x"><embedded-block><p>a</p></embedded-block></embedded-block>', '<p>a</p>'],
  ['<p id="pswp"><button name="a" class="action-like">a</button></p>', '<p>a</p>'],
  ['<p class="dialog mceNonEditable" data-href="/a">a</p>', '<p class="mceNonEditable">a</p>'],
  ['<a class="attachment overlay" href="a.x">a</a>', '<a class="attachment" href="a.x">a</a>'],
  ['<img style="position: absolute; inset: 0">', '<img>'],
  [
    '<p style="position: fixed; color: red; margin-top: -9px">a</p><p style="inset: 0">b</p>',
    '<p style="color: red;">a</p><p>b</p>',
  ],
  [
    '<video autoplay loop width="1" src="/a.mp4"></video>',
    '<video loop="" width="1" src="/a.mp4" controls=""></video>',
  ],
  [
    `<p>a${'\u0301'.repeat(99)}b&#x202E;c${'\u0301'.repeat(7)}<button>\u0301\u0301</button></p>`,
    `<p>a${'\u0301'.repeat(8)}bc${'\u0301'.repeat(8)}</p>`,
  ],
  [
    `<mention-block user-id="1" label="${'a'.repeat(9000)}"></mention-block>`,
    `<mention-block user-id="1" label="${'a'.repeat(5000)} [...]">${'a'.repeat(5000)} [...]</mention-block>`,
  ],
  ['<div class="picture-gallery"><figure class="gallery-image" data-label="Data: a.png"></figure></div>'],
  [`<p>👍${'🏽'.repeat(999)}</p>`, `<p>👍${'🏽'.repeat(99)}</p>`],
  [`<img src="/a.png" alt="a${'\u0301'.repeat(99)}">`, `<img src="/a.png" alt="a${'\u0301'.repeat(8)}">`],
  ['<ul><li style="list-style-type: \'a\'">a</li></ul>', '<ul><li>a</li></ul>'],
  ['<p style="text-decoration-thickness: 900px;">a</p>', '<p style="text-decoration-thickness: auto;">a</p>'],
  [
    '<table><tbody><tr><td colspan="2" rowspan="65534" height="9999">a</td></tr></tbody></table>',
    '<table><tbody><tr><td colspan="2">a</td></tr></tbody></table>',
  ],
])('an update for its editor: %s', (html, expected = html) => {
  expect(editedUpdate(html)).toBe(expected);
});

/**
 * The source ends in `.ExternalScript`, which `keepClasses` looks for. Only `writtenPage` keeps
 * the classes of elements inside such a widget; an article filters them like others.
 */
const script = (html: string) =>
  `<div data-widget-src="internal://trovane.content.widgets.ExternalScript">${html}</div>`;
const inNewTab = 'target="_blank" rel="noopener noreferrer"';
// Updates and comments send a link to another site to a new tab even if it has no target, an
// article only if its author set one. The author's own `target` and `rel` are removed in both
// cases, so `/news` ends up without a target.
test.each([
  [
    writtenUpdate,
    '<a href="//a.example/" target="news" rel="opener">a</a>',
    `<a href="//a.example/" ${inNewTab}>a</a>`,
  ],
  [writtenComment, '<a href="//a.example/">a</a>', `<a href="//a.example/" ${inNewTab}>a</a>`],
  [writtenComment, '<a href="/news" target="news">a</a>', '<a href="/news">a</a>'],
  [writtenArticle, '<a href="//a.example/" target="x">a</a>', `<a href="//a.example/" ${inNewTab}>a</a>`],
  [writtenArticle, '<a href="//a.example/" rel="opener">a</a>', '<a href="//a.example/">a</a>'],
  [writtenArticle, '<p class="page" id="a">a</p>', '<p id="a">a</p>'],
  [writtenArticle, script('<b class="weather">a</b>'), script('<b>a</b>')],
  [
    writtenPage,
    `${script('<b class="weather">a</b>')}<i class="weather">a</i>`,
    `${script('<b class="weather">a</b>')}<i>a</i>`,
  ],
])('%o sets classes and the targets of links: %s', (write, html, expected) => {
  const element = showWritten(document.createElement('div'), write(html));
  expect([element.className, element.innerHTML]).toEqual(['written', expected]);
});

// Readers get neither text: 4000 paragraphs exceed their 3000 elements, and the second has 3 ×
// 8000 = 24,000 characters of changing direction. The editor allows 60,000 elements, and beyond
// 20,000 characters it checks each line on its own, so three paragraphs of 8000 pass.
test.each([
  ['<p>a</p>', 4000],
  [`<p>${'a\u05D0'.repeat(4000)}</p>`, 3],
])('the editor gets an update completely that is not shown to readers (%#)', (part, count) => {
  const html = part.repeat(count);
  expect(editedUpdate(html)).toBe(html);
});

const table = (row: string, rows: number) => `<table><tbody>${row.repeat(rows)}</tbody></table>`;
test.each(['a', 'กะเช้า'])('a large table is shown, also without spaces: %s', word => {
  // 13 × 110 = 1430 cells stay below 10,000, and the paragraphs with the two table tags make 1432
  // elements of the 3000 allowed. Without the line breaks between cells, the text would be one
  // endless word.
  const html = table(`<tr>${`<td><p>${word}</p></td>`.repeat(13)}</tr>`, 110);
  expect(writtenUpdate(html)).toBe(html);
});

// Spans of 20 are kept, so each such cell counts as 400: 30 of them make 12,000 for readers, 300
// make 120,000 in the editor, above 10,000 and 100,000. Labels count as text: 600 × 99 = 59,400
// exceeds 50,000. Two `<b>` with 8 marks each pass alone but form one run of 16. The number 5 has
// no `split`, so the error is caught and the same sentence returned.
test.each([
  [writtenUpdate, table(`<tr>${'<td></td>'.repeat(101)}</tr>`, 1)],
  [editedUpdate, table(`<tr>${'<td></td>'.repeat(401)}</tr>`, 1)],
  [writtenUpdate, table('<tr><td colspan="20" rowspan="20"></td></tr>', 30)],
  [editedUpdate, table('<tr><td colspan="20" rowspan="20"></td></tr>', 300)],
  [writtenComment, `<b>${'a\u05D0'.repeat(4000)}</b>`.repeat(2)],
  [editedUpdate, `<b>${'a\u05D0'.repeat(4000)}</b>`.repeat(3)],
  [writtenComment, `<b>${'\u0628'.repeat(4000)}</b>`.repeat(2)],
  [writtenUpdate, table(`<tr><td>${'\u0628'.repeat(4000)}</td></tr>`, 2)],
  [writtenMessage, `<b>${'\u0301'.repeat(8)}</b>`.repeat(2)],
  [
    writtenUpdate,
    '<mention-block user-id="1" label="a"></mention-block>'.replace('"a"', `"${'a'.repeat(99)}"`).repeat(600),
  ],
  [writtenUpdate, `<button>${'<br>'.repeat(130_000)}</button>`],
  [writtenComment, '<b>'.repeat(60)],
  [writtenArticle, '<div>'.repeat(300)],
  [writtenMessage, 'a'.repeat(300_000)],
  [writtenUpdate, `<p>${'a'.repeat(300_000)}</p>`],
  [writtenUpdate, 5 as unknown as string],
  [writtenMessage, '<video src="/a.mp4"></video>'.repeat(500)],
])('a text that is too large is replaced: %o', (write, html) => {
  expect(write(html)).toBe('This text is too long or too complex to be shown.');
});
