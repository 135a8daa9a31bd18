// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { environment } from '../ui/environment';
import {
  createMediaBox,
  getMediaBoxData,
  getMediaBoxFragments,
  getMediaBoxOptions,
  renderSmartTags,
} from './mediaBox';

const host = 'https://res.cloudinary.com/acme/image/upload/v1';
/**
 * The default size gives a ratio of 1.5. The name becomes both the file name and the title, so a
 * test can tell the pictures apart.
 */
const picture = (name: string, width = 1500, height = 1000) =>
  `<img data-original-src="${host}/${name}.png" width="${width}" height="${height}" title="${name}">`;

beforeEach(() => {
  vi.stubGlobal('devicePixelRatio', 1);
  // Returns the key instead of a translation, which is why the expected labels are keys such as
  // `rendering.more`.
  Object.assign(we, { i18n: { get: (key: string) => key } });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // Flags and the embed mode are module state that outlives a test. Without this reset, the
  // "sharepoint" mode set below would block the gallery in later tests.
  FlagMgr.setDeployedFlags([]);
  environment.embedMode = '';
});

describe('the media box of an update', () => {
  const eight = 'abcdefgh'.split('').map(name => picture(name));
  // Parses the markup anew at each call, because `getMediaBoxData` takes the elements it reads out
  // of their parent.
  const read = (html: string, more?: HTMLElement, all?: boolean) =>
    getMediaBoxData(getMediaBoxFragments(html), more, all).imageData;

  it('shows up to six tiles, the last with the number of remaining media', () => {
    const more = document.createElement('a');
    const items = read(eight.join(''), more);
    expect(items).toHaveLength(6);
    expect(items[5].el).toBe(more);
    // Five media are shown beside the tile, so 8 - 5 = 3 remain.
    expect(more.innerHTML).toBe('<span class="label">+3<br>rendering.more</span>');
    // Without an element for the rest, the sixth tile is a picture and nothing tells how many are
    // left.
    expect(read(eight.join(''))).toHaveLength(6);
    expect(read(eight.join(''), more, true)).toHaveLength(8);
  });

  it('contains pictures of galleries, attachments and videos', () => {
    const [cell, file, video] = read(`
      <div class="picture-gallery one"><figure class="gallery-image" data-src="${host}/g.png"></figure></div>
      <a class="attachment" href="${host}/report.pdf"><span class="inner"><small>a/Q&amp;A.pdf</small></span></a>
      <div class="video" data-url="v.mp4" data-html="x" style="background-image: url('https://site.example/page')"></div>`);
    // The cell has no stored size, so its ratio is the default of 16 / 9.
    expect(cell).toMatchObject({ type: 'image', filename: `${host}/g.png`, aspectRatio: 16 / 9 });
    expect(file.classExtensions).toEqual(['item', 'attachment', 'clickable', 'pdf', 'no-bg']);
    // The name is the part after the last slash of the label, with its entity decoded by the
    // parser.
    expect(file.el?.title).toBe('Q&A.pdf');
    // Without a preview picture, the file type stands before the name.
    expect(file.el?.textContent).toBe('PDFQ&A.pdf');
    // The background is the address of a page, not of a picture, so the video is treated as if it
    // had none.
    expect(video.el?.classList.contains('no-bg')).toBe(true);
    expect(video.el?.hasAttribute('data-preview')).toBe(false);
  });

  it('does not fill the page, whatever sizes its pictures were stored with', () => {
    // The real ratio would be 0.00001, and the tile would be 100,000 times as high as wide.
    expect(read(picture('a', 1, 100_000))[0].aspectRatio).toBe(0.25);
  });

  // The mean deviations are 0, about 0.04, 0.75 and 0. The last row differs from the first two by
  // its count: more than four even pictures get the widest rows.
  it.each([
    [[1.5], 1],
    [[1.5, 1.5, 1.6], 2],
    [[0.5, 2], 2.5],
    [[1.5, 1.5, 1.5, 1.5, 1.5], 3.5],
  ])('chooses the row proportions for %j', (ratios, expected) => {
    const items = ratios.map(aspectRatio => ({ filename: '', classExtensions: [], aspectRatio }));
    expect(getMediaBoxOptions(items, document.body).getMinAspectRatio()).toBe(expected);
  });

  it('opens the gallery at the clicked picture', () => {
    const openGallery = vi.spyOn(NativeBridge, 'openGallery').mockResolvedValue(undefined as never);
    const box = createMediaBox(`${picture('a')}<a class="attachment" href="/x.pdf"></a>${picture('b')}`);
    if (!box) throw new Error('There is no box.');
    // The attachment has no `img` class, so index 1 is picture "b".
    const tile = box.querySelectorAll<HTMLElement>('figure.img')[1];
    tile.click();
    // Picture "b" is the third medium and has the `dataId` 2, but it is the second preview. The
    // gallery must get its position among the previews, which is 1.
    expect(openGallery).toHaveBeenCalledWith([expect.anything(), expect.objectContaining({ title: 'b' })], 1);
    environment.embedMode = 'sharepoint';
    tile.click();
    // Still one call: the second click came in the embedded mode, which does not open the gallery.
    expect(openGallery).toHaveBeenCalledTimes(1);
  });

  it('is not wider than a single portrait picture', () => {
    const box = createMediaBox(picture('a', 300, 400));
    // The ratio is 0.75, so the height limit would allow 420 * 0.75 = 315 pixels, but the picture
    // itself has only 300.
    expect(box && [box.className, box.style.maxWidth]).toEqual(['media pig-grid count-1 portrait', '300px']);
  });

  it('has the number of all media, but a class for up to six', () => {
    const box = createMediaBox('<img src="a.png">'.repeat(12));
    // The class stops at six, while the data attribute keeps the real number.
    expect(box && [box.className, box.dataset.count]).toEqual(['media pig-grid count-6', '12']);
    expect(createMediaBox('<p>Text</p>')).toBe(false);
  });
});

describe('tags in brackets', () => {
  const render = (html: string, noList?: boolean) => {
    const target = document.createElement('div');
    renderSmartTags(html, target, noList);
    return target;
  };

  it('become attachments with a list', () => {
    // A non-breaking space between the attributes must separate them like a normal one.
    const target = render('<p>[attachment href="/files/report.pdf"&nbsp;title="Q3" size="2048"]</p>');
    const link = target.querySelector('a')!;
    expect(link.className).toBe('attachment pdf with-title with-size');
    // The parts come in document order, whatever the order in the selector. The size is given in
    // bytes: 2048 / 1024 = 2.0 KB.
    expect([...link.querySelectorAll('.type, small, .size')].map(part => part.textContent)).toEqual([
      'PDF',
      'report.pdf',
      '2.0 KB',
    ]);
    const list = target.querySelector('.attachments')!;
    expect([...list.children].map(part => [part.localName, part.textContent])).toEqual([
      ['h2', 'post.attachments'],
      ['ol', 'Q3 (PDF, 2.0 KB)'],
    ]);
    expect(render('[attachment href="/report.pdf"]', true).querySelector('.attachments')).toBeNull();
  });

  // The MP4 file gets a player with a typed source, the MOV file a link that opens in a new tab.
  it.each([
    ['[video href="/a.mp4" title="Tour"]', 'video source[type="video/mp4"]'],
    ['[video href="/a.mov"]', 'a[href="/a.mov"][target="_blank"]'],
  ])('become a player or a link: %s', (tag, selector) => {
    expect(render(tag).querySelector(selector)).not.toBeNull();
  });

  // The three cases are an unknown name, a known name without an address, and a plain number such
  // as a footnote.
  it.each(['[note href="/a.pdf"]', '[attachment title="x"]', '[1]'])(
    'are not changed if they are unknown or incomplete: %s',
    tag => {
      expect(render(tag).innerHTML).toBe(tag);
    },
  );

  it('are left as text if there are very many', () => {
    const target = render(`[1] ${'[video href="/a.mp4"] '.repeat(300)}`, true);
    // The "[1]" at the start does not count towards the limit of 200, or one video fewer would be
    // converted.
    expect(target.querySelectorAll('video')).toHaveLength(200);
    expect(target.textContent?.match(/\[video/g)).toHaveLength(100);
  });

  // Replacing the tag inside the quoted title would break the link's own markup, so it must come
  // out unchanged.
  it('are ignored in attributes', () => {
    const link = '<a title="[attachment href=/x.style=color:red title=y]">Plan</a>';
    expect(render(link).innerHTML).toBe(link);
  });

  it('cannot contain script URLs', () => {
    const target = render(
      '[attachment href="javascript:alert(1)" title="x"] [video href="javascript:alert(1)"]',
    );
    // Looks for both attributes, as an attachment would carry the address in `href` and a video in
    // `src`.
    expect(target.querySelector('[href], [src]')).toBeNull();
  });
});
