// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { parseInert } from '../inertHtml';
import * as images from './images';

/**
 * An address the media server can transform. Transformations are inserted before the "v1" segment,
 * which is why the expected URLs end with "/v1/a.png".
 */
const photo = 'https://res.cloudinary.com/acme/image/upload/v1/a.png';

/** Every picture loads, in this size. */
class LoadedImage {
  naturalWidth = 1600;
  naturalHeight = 900;
  onload?: () => void;
  /**
   * `preloadImg` sets `onload` before `src`. The microtask delays the callback until the
   * assignment is over, as in a browser, where loading is asynchronous.
   */
  set src(_address: string) {
    queueMicrotask(() => this.onload?.());
  }
}

/**
 * The width is stubbed before the event, so that resize listeners can read it. The pixel ratio
 * changes only afterwards, so a listener still sees the old one.
 */
const screen = (width: number, ratio = 1) => {
  vi.stubGlobal('innerWidth', width);
  dispatchEvent(new Event('resize'));
  vi.stubGlobal('devicePixelRatio', ratio);
};

beforeEach(() => {
  // Tests assign to `we` directly, which `unstubAllGlobals` does not undo, so the flags are reset
  // here. `i18n.get` returns its key, hence the name "media.image" in the expectations.
  Object.assign(we, { mobile: false, compact: false, native: false, i18n: { get: (key: string) => key } });
  screen(1200);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('picture sizes', () => {
  it('lists the sizes to render in advance', () => {
    // The order counts. Most pairs are a size in 16:9 followed by its double for dense screens:
    // 500 * 9 / 16 = 281.25 gives 281, doubled to 562. The height 563 comes from rounding 562.5
    // up, and 1126 is its double.
    expect(images.getArticleImagePreloadSizes()).toEqual([
      ...[10, 1000, 2000, [500, 281], [1000, 562], [800, 450], [1600, 900], [1000, 563], [2000, 1126]],
      ...[
        [101, 57],
        [202, 114],
        [142, 80],
        [284, 160],
        [178, 100],
        [356, 200],
      ],
    ]);
    expect(images.getGalleryPreloadSizes()).toEqual([
      ...[10, 1000, 2000, [520, 314], [1040, 628], 257, 514, 169, 338, 125, 250],
    ]);
  });

  it('fits pictures of articles to the screen', () => {
    expect(images.getArticleImageSize('pictures', false, false)).toEqual({ width: 500, height: 281 });
    Object.assign(we, { mobile: true, compact: true });
    screen(360);
    expect(images.getArticleImageSize('articles', false, false)).toEqual({ width: 101, height: 57 });
    // The spy answers true to every option, which turns the shape from 16:9 into 4:3: 101 * 3 / 4
    // = 75.75, rounded to 76.
    vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true);
    expect(images.getArticleImageSize('articles', false, false)).toEqual({ width: 101, height: 76 });
  });

  it('parses the transformations in a URL', () => {
    // Each item is split at its first underscore, so the colon in "faces:center" and the minus
    // sign in "-5" stay in the values.
    const address = photo.replace('v1', 'c_crop,w_100,x_-5,g_faces:center/v1');
    expect(images.getImageTransformationData(address)).toEqual({
      c: 'crop',
      w: '100',
      x: '-5',
      g: 'faces:center',
    });
    // The segment "v1" contains no underscore and is filtered out, which leaves an empty record.
    expect(images.getImageTransformationData(photo)).toEqual({});
  });
});

describe('content pictures', () => {
  const optimize = (html: string, type?: string) => parseInert(images.optimizeImages(html, type));

  it('have a placeholder, and variants for the screen', () => {
    screen(1200, 2);
    // The alternative text contains ">" and "src=", which would mislead any rewriting by string
    // patterns instead of through the DOM.
    const [image] = optimize(
      `<p><img alt="a > b src=c" src="${photo}" data-original-width="4000" data-original-height="3000"></p>`,
    ).querySelectorAll('img');
    expect(image.getAttribute('src')).toContain('/c_limit,w_10,h_10/v1/a.png');
    // The box of 1000 by 1000 is doubled for the pixel ratio 2.
    expect(image.dataset.originalSrc).toContain('/c_limit,w_2000,h_2000/v1/a.png');
    expect(image.dataset.previewSrc).toContain('/c_limit,w_6000,h_4500/v1/a.png');
    // `getFullscreenSize` caps the stated size at the original, unlike the size in the URL: the
    // smaller of 6000 and 4000 is 4000, and of 4500 and 3000 is 3000.
    expect(image.dataset).toMatchObject({ previewWidth: '4000', previewHeight: '3000' });
    expect(image.className).toBe('loading optimized');
    expect(image.getAttribute('alt')).toBe('a > b src=c');
  });

  // An empty `alt` counts as missing, so the title is tried next and then the translated default.
  // The parser turns "&amp;eacute;" into "&eacute;", which `toPlainText` decodes while dropping
  // the tags.
  it.each([
    ['alt=""', 'media.image'],
    ['title="Caf&amp;eacute; <b>2</b>"', 'Café 2'],
  ])('have an accessible name: %s', (attributes, name) => {
    expect(optimize(`<img src="https://a.example/a.png" ${attributes}>`).querySelector('img')?.alt).toBe(
      name,
    );
  });

  it('ignore sizes in percent', () => {
    const image = optimize(`<img src="${photo}" width="100%" height="100%">`).querySelector('img');
    // `readSize` treats a percentage as no size, so no resizing to an edited size comes first: the
    // limit follows "/upload/" directly.
    expect(image?.dataset.originalSrc).toContain('/upload/c_limit,w_1000,h_1000/v1/a.png');
  });

  it('of other hosts keep their URL', () => {
    const image = optimize('<img src="https://site.example/a.png">').querySelector('img')!;
    // The comparison is exact, so it also covers the order of attributes and the removal of the
    // temporary `data-original-src`. An empty list of classes must not leave a `class` attribute
    // behind.
    expect(image.outerHTML).toBe(
      '<img src="https://site.example/a.png" tabindex="0" role="button" alt="media.image">',
    );
  });

  it('in galleries have a tiny placeholder, and their URL cannot add other styles', () => {
    const gallery = (address: string) =>
      optimize(
        `<div class="picture-gallery two"><figure class="gallery-image" data-src='${address}'></figure></div>`,
      ).querySelector('figure')!;
    // The first CSS background layer is painted on top, so the tiny second one shows until the
    // large one has arrived.
    const layers = gallery(photo).getAttribute('style')!.split(', ');
    expect(layers[0]).toContain('g_faces:center,c_fill,w_520,h_314,b_rgb:ffffff/v1/a.png');
    expect(layers[1]).toContain('g_faces:center,c_fill,w_10,h_10,b_rgb:ffffff/v1/a.png');
    // If the quote in the address could end `url("...")`, "color:red" would become a declaration
    // of its own.
    expect(gallery('x.png");color:red;a:url("').style.color).toBe('');
  });

  it('are loaded after insertion, except in widgets', async () => {
    vi.stubGlobal('Image', LoadedImage);
    const page = document.createElement('div');
    const html = images.optimizeImages(
      `<img src="${photo}"><div class="content-widget"><img src="${photo}"></div>`,
    );
    page.innerHTML = html;
    images.loadImages(page);
    // Both pictures start with the class "loading". Only the one outside the widget loses it,
    // since `loadImages` is called without `force`.
    await vi.waitFor(() => expect(page.querySelectorAll('.loading')).toHaveLength(1));
    const image = page.querySelector('img')!;
    expect(image.src).toContain('c_limit,w_1000,h_1000');
    expect(image).toMatchObject({ width: 1600, height: 900, alt: 'media.image' });
    expect(page.querySelector('.content-widget .loading')).not.toBeNull();
  });
});

describe('videos in content', () => {
  const blockerFor = (markup: string) => {
    const page = document.createElement('div');
    // The encoding also turns double quotes into "%22", so the markup cannot end the attribute.
    page.innerHTML = `<div class="video" data-html="${encodeURIComponent(markup)}"></div>`;
    return page;
  };

  it.each([
    ['ios', 'youtube', '?enablejsapi=1&api=1&autoplay=1&showinfo=0&rel=0'],
    [false, 'wistia', '?autoPlay=true'],
    [false, 'vimeo', '?autoplay=1'],
  ] as const)('start automatically (%s, %s)', (native, provider, expected) => {
    we.native = native;
    const frame = document.createElement('iframe');
    frame.className = provider;
    frame.setAttribute('src', 'https://video.example/1');
    images.playVideoIframe(frame);
    expect(frame.getAttribute('src')).toBe(`https://video.example/1${expected}`);
  });

  it('show a placeholder until the frame has loaded', () => {
    const page = blockerFor(
      '<iframe class="video vimeo" src="https://video.example/1" onload="alert(1)"></iframe>',
    );
    images.replaceVideo(page.querySelector<HTMLElement>('.video')!);
    const replacement = page.querySelector<HTMLElement>('.replaced')!;
    expect(page.querySelector('.video.loading')).not.toBeNull();
    expect(replacement.style.display).toBe('none');
    const frame = replacement.querySelector('iframe')!;
    expect(frame.hasAttribute('onload')).toBe(false);
    // The page is not attached to the document, so the frame never loads by itself and the event
    // has to be sent by hand.
    frame.dispatchEvent(new Event('load'));
    expect(page.children).toHaveLength(1);
    expect(replacement.style.display).toBe('');
  });

  it('are not replaced if their markup cannot be decoded', () => {
    const page = blockerFor('');
    // The last escape is cut short, so `decodeURIComponent` throws. The value is set directly
    // because `blockerFor` would encode its percent signs again.
    page.firstElementChild!.setAttribute('data-html', '%E0%A4%A');
    images.replaceVideo(page.firstElementChild as HTMLElement);
    expect(page.querySelector('.replaced')).toBeNull();
  });
});

it('pictures and galleries have their final URL at once when printing', () => {
  const cell = `<figure class="gallery-image" data-src="${photo}"></figure>`;
  const html = `<img src="${photo}"><div class="picture-gallery">${cell}</div>`;
  const printed = parseInert(images.optimizeImages(html, 'articles', true));
  expect(printed.querySelector('img')?.src).toMatch(/c_limit.*w_2000.*a\.png$/);
  expect(printed.querySelector('figure')?.style.backgroundImage).toMatch(/c_fill.*a\.png/);
  // Nothing may be left for `loadImages` to do: the print records remove the delayed addresses
  // with null and add no classes.
  expect(printed.querySelector('[data-original-src], [data-src], .loading')).toBeNull();
});
