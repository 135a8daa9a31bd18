// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { MediaGrid } from './MediaGrid';

// Each case gives tile ratios and expects each row as its total ratio followed by the tiles'
// shares of its width, plus the container's maximum width. The minimum row ratio is 2, so 1.5,
// 0.5, 0.5 first splits after 2.0; pairing the last two gives only 1.0, below 1.3, and everything
// merges into one row of 2.5.
test.each([
  ['fills the row with one upright picture', [0.5], ['0.5: 1'], '210px'],
  ['limits the height of two', [0.4, 0.4], ['0.8: 0.5 0.5'], '336px'],
  ['gives an upright last picture a neighbour', [1.5, 1.5, 0.5], ['1.5: 1', '2: 0.75 0.25'], ''],
  ['or adds it to the last row', [1.5, 0.5, 0.5], ['2.5: 0.6 0.2 0.2'], ''],
  ['gives the tile for more pictures a neighbour', [1.5, 1.5, 'more'], ['1.5: 1', '3: 0.5 0.5'], ''],
])('%s', (_, ratios, rows, maxWidth) => {
  we.i18n = { get: (key: string) => key } as never;
  const container = document.createElement('div');
  // An empty class list is what makes the grid treat a lone last tile as the one for more
  // pictures.
  const items = ratios.map(ratio => ({
    filename: '',
    aspectRatio: ratio === 'more' ? 1.5 : Number(ratio),
    classExtensions: ratio === 'more' ? [] : ['item'],
  }));
  new MediaGrid(items, {
    container,
    classPrefix: 'pig',
    figureTagName: 'figure',
    spaceBetweenImages: 1,
    thumbnailSize: 10,
    urlForSize: url => url,
    getMinAspectRatio: () => 2,
    getImageSize: () => 500,
  }).enable();
  const shown = [...container.children].map(row => {
    const shares = [...row.children].map(tile => (tile as HTMLElement).style.flexGrow);
    return `${Number.parseFloat((row as HTMLElement).style.aspectRatio)}: ${shares.join(' ')}`;
  });
  expect([shown, container.style.maxWidth]).toEqual([rows, maxWidth]);
});
