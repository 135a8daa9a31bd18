// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { countMatches, markMatches } from './matches';

// Matches do not overlap, so "aa" is found twice in "aaaa", and a term split over two text nodes,
// as in "<b>han</b>gar", is not found. "İİ gate" grows by two characters when lower-cased: "gate"
// starts at 3, but would be looked for at 5.
test.each([
  ['<p>Hangar and HANGAR</p>', 'hangar', ['Hangar', 'HANGAR']],
  ['aaaa', 'aa', ['aa', 'aa']],
  ['<b>han</b>gar', 'hangar', []],
  [
    '<news-slider-block>x</news-slider-block><p class="navigation-widget"><b>x</b></p><style>x{}</style>x',
    'x',
    ['x'],
  ],
  ['a &lt;b&gt; (c+) d', '<b> (c+)', ['<b> (c+)']],
  ['İİ gate', 'gate', ['gate']],
  ['<p style="display: none"><b>x</b></p><p style="visibility: hidden">x</p>', 'x', ['x']],
])('in %s the term %s is highlighted, and the text nodes are restored afterwards', (html, term, expected) => {
  const root = document.createElement('div');
  root.innerHTML = html;
  const { innerHTML, textContent } = root;
  const nodes = [...root.childNodes];
  expect(countMatches(root, term)).toBe(expected.length);

  const { marks, remove } = markMatches(root, term);
  expect(marks.map(mark => mark.textContent)).toEqual(expected);
  expect(root.textContent).toBe(textContent);

  remove();
  expect(root.innerHTML).toBe(innerHTML);
  // Equal HTML would also result from new nodes, so this compares the identity of the top-level
  // nodes.
  expect([...root.childNodes].every((node, index) => node === nodes[index])).toBe(true);
});
