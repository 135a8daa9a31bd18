// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { mount } from '~/foundation/state/dom/mount';
import { openPhotoViewer } from '.';
import { FullscreenPreviewWrapper } from './FullscreenPreviewWrapper';
import { GalleryImageList } from './GalleryImageList';

/**
 * Tests the viewer at two levels. The first group opens the real one in jsdom and follows the
 * address and the global `pswp`, with a stand-alone `navigation` object recording the calls. The
 * others replace `NativeBridge.openGallery` and check which pictures and index it receives, so no
 * viewer opens there.
 */
const image = (src: string, title = '') => ({ src, w: 100, h: 50, title });
/**
 * The titles contain an event handler, so that the caption can show that it is removed.
 */
const images = ['a', 'b', 'c'].map(src => image(src, `${src}<img src=x onerror="alert(1)">`));

beforeEach(() => {
  // `get` returns the key itself, so no translations are needed.
  Object.assign(we, { mobile: false, compact: false, native: false, i18n: { get: (key: string) => key } });
  // jsdom has no `matchMedia`.
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('the photo viewer', () => {
  const navigation = {
    useHistory: true,
    _inAppStateChange: false as unknown,
    goTo: vi.fn((path: string) => history.pushState(null, '', path)),
    historyBack: vi.fn(),
    _ariaHideAllOverlays: vi.fn(),
    _ariaShowTopMostOverlay: vi.fn(),
  };
  const open = async (index?: number) => {
    openPhotoViewer(images, index, { showHideAnimationType: 'none' });
    // Closing before this point would be put off until the opening has ended.
    await vi.waitFor(() => expect(pswp?.opener.isOpen).toBe(true));
    return pswp!;
  };

  beforeEach(() => {
    vi.stubGlobal('NavigationMgr', navigation);
    history.replaceState(null, '', '/content/news/1?search=x');
    // Forgets the recorded calls but keeps what `goTo` does.
    vi.clearAllMocks();
  });

  it('adds a history entry, and removes it when it is closed', async () => {
    const viewer = await open(2);
    expect(location.pathname).toBe('/content/news/1/photo-view');
    // A viewer is already open, so this call must change neither the viewer nor its index.
    openPhotoViewer(images);
    expect([pswp, viewer.currIndex]).toEqual([viewer, 2]);
    expect(document.querySelector('.pswp__caption')?.innerHTML).toBe('c<img src="x">');
    viewer.close();
    // The viewer ends some time after `close`, and only then is `pswp` cleared.
    await vi.waitFor(() => expect(pswp).toBeUndefined());
    expect(navigation._inAppStateChange).toBe('pending');
    expect(navigation.historyBack).toHaveBeenCalledTimes(1);
  });

  it('removes no second history entry after Back, and does not open without pictures', async () => {
    const viewer = await open();
    // Imitates the Back button, after which the address no longer contains the viewer's segment.
    history.replaceState(null, '', '/content/news/1');
    viewer.close();
    await vi.waitFor(() => expect(pswp).toBeUndefined());
    expect(navigation.historyBack).not.toHaveBeenCalled();
    openPhotoViewer([]);
    expect(pswp).toBeUndefined();
  });
});

it('keeps pictures in order when they change, and opens the chosen one', () => {
  const openGallery = vi.spyOn(NativeBridge, 'openGallery').mockResolvedValue();
  const list = new GalleryImageList([image('a'), image('b')]);
  // `a` is replaced in its place, `c` is appended and `b` removed. That leaves `a` and `c`, so `c`
  // opens at index 1.
  list.updateImage(image('a', 'new'));
  list.updateImage(image('c'));
  list.removeImage('b');
  list.show('c');
  expect(openGallery).toHaveBeenLastCalledWith([image('a', 'new'), image('c')], 1);
  // An unknown source has the index −1, so the number of calls stays at one.
  list.show('failed');
  expect(openGallery).toHaveBeenCalledOnce();
});

describe('pictures in content', () => {
  // Four of the eight pictures are collected. `unsized` has no size, `linked` is in a link,
  // `person` has an excluded class and `nested` belongs to an inner wrapper. jsdom loads no
  // pictures, so the attributes supply the sizes.
  const markup = `
    <img id="plain" src="1" width="10" height="10" title="<b>One</b> P&amp;notes">
    <img id="preview" src="2" data-preview-src="2-large" data-preview-width="90" data-preview-height="60">
    <img id="unsized" src="3">
    <a href="#x"><img id="linked" src="4" width="10" height="10"></a>
    <img id="person" class="user-pic" src="5" width="10" height="10">
    <div class="fullscreen-preview-wrapper"><img id="nested" src="6" width="10" height="10"></div>
    <div class="picture-gallery"><figure id="cell" data-src="7" width="30" height="20"></figure></div>
    <div><span id="blurry" class="blurry"></span><img src="8" width="10" height="10"></div>`;

  it.each([
    ['plain', 0],
    ['preview', 1],
    ['cell', 2],
    ['blurry', 3],
    ['linked', undefined],
    ['person', undefined],
    ['nested', undefined],
  ])('open the viewer at the clicked picture: %s', (id, expected) => {
    const openGallery = vi.spyOn(NativeBridge, 'openGallery').mockResolvedValue();
    const page = document.body.appendChild(document.createElement('div'));
    // biome-ignore lint/security/noDangerouslySetInnerHtml: the markup is the fixture of this test
    const content = <div dangerouslySetInnerHTML={{ __html: markup }} />;
    mount(page, <FullscreenPreviewWrapper>{content}</FullscreenPreviewWrapper>);
    // Has to bubble, because the handler is on the wrapper and not on the picture.
    page.querySelector(`#${id}`)?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
    // Removed before the checks, so that a failing case leaves nothing behind for the next.
    page.remove();
    // If nothing was opened there is no last call, and both values are undefined.
    const [items, index] = openGallery.mock.lastCall ?? [];
    expect(index).toBe(expected);
    if (items) expect(items.map(({ src }) => src)).toEqual(['1', '2-large', '7', '8']);
    if (items) expect(items[0].title).toBe('One P&amp;notes');
  });

  it('have their title as caption, encoded', () => {
    const tile = document.createElement('img');
    tile.title = 'Press <b> &amp; go';
    tile.className = 'grid-gallery-item-image';
    // The title of a tile is text, so an entity typed in it is encoded again and appears as it was
    // typed.
    expect(FullscreenPreviewWrapper.transformImageToPreview(tile).title).toBe('Press &lt;b&gt; &amp;amp; go');
  });
});
