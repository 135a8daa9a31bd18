// @vitest-environment jsdom
import { createRef } from 'react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { zura } from '~/foundation/app/zura';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { findScripts, hiddenInAttributes, serializeAttributesBare } from '~/testing/bareAttributes';
import uiUtil from '~/ui/util/ui';
import type { WidgetConfig } from '../widgets/ContentWidget';
// Alone: the bundle of all widgets needs more of the app.
import '../widgets/pictureGallery/PictureGallery';
import { RichText, type RichTextProps } from './RichText';

const goTo = vi.fn();
const disposed: string[] = [];
/**
 * Returned by `getGroupIDsKey` below. A test changes it to simulate a user whose groups have
 * changed.
 */
let groups = 'a';
/**
 * Set once a `Slow` widget has been asked for its element, so a test can wait for it and then
 * decide when loading ends.
 */
let finishSlow: (() => void) | undefined;

/**
 * A widget that stays in its loading state until `finishSlow` is called. It records its configured
 * name when disposed, which shows whose widget was discarded.
 */
class Slow {
  readonly element = document.createElement('div');
  constructor(readonly config: WidgetConfig = {}) {}
  getWidget() {
    return new Promise<HTMLElement>(resolve => {
      finishSlow = () => resolve(this.element);
    });
  }
  dispose() {
    disposed.push(String(this.config.name));
  }
}
// The name has to match the one in `data-widget-src` below, by which the widget is found.
zura.setModule('trovane.content.widgets.Slow', Slow);
const slow = (name: string) =>
  `<div data-widget-src="internal://trovane.content.widgets.Slow" data-widget-conf-name="${name}"></div>`;

const picture = (more = '') =>
  `<figure data-src=" https://x.example/a .png" title="Ridge" ${more} width="300" height="200"></figure>`;
const gallery = (type: string, pictures = picture()) =>
  `<div class="picture-gallery" data-type="${type}">${pictures}</div>`;

beforeEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  disposed.length = 0;
  groups = 'a';
  // Gives each test an empty container, so nothing rendered by an earlier test is found by the
  // queries.
  document.body.innerHTML = '<main></main>';
  vi.stubGlobal('NavigationMgr', { goTo, getPage: () => ({ menuItemID: 'p1' }) });
  Object.assign(we, {
    mobile: false,
    native: false,
    i18n: { get: (key: string) => key },
    authMgr: {
      getUser: () => undefined,
      getBranch: () => undefined,
      // A function over the variable, so a change of `groups` within a test is seen at the next
      // rendering.
      getGroupIDsKey: () => groups,
      getWebURL: () => 'https://web.example',
      hasFlag: () => false,
      isPrivilegedArea: () => false,
    },
  });
});

// No link leaves the test.
window.addEventListener('click', event => event.preventDefault());

const main = () => document.querySelector('main') as HTMLElement;
/**
 * Queried anew at each use, because rendering again can replace the element.
 */
const section = () => document.querySelector('.rich-text');

/**
 * Waits for the callback, as widgets are loaded asynchronously. It can only be used if the text is
 * really rendered: for an unchanged text the callback might not come and the wait would fail. A
 * callback in `props` would replace the one waited for.
 */
async function show(props: RichTextProps) {
  const onAfterRender = vi.fn();
  mount(main(), <RichText onAfterRender={onAfterRender} {...props} />);
  await vi.waitFor(() => expect(onAfterRender).toHaveBeenCalled());
  return onAfterRender;
}

describe('rich text', () => {
  it('turns stored galleries into carousels and grids', async () => {
    // The last gallery has a figure without a picture address, so there is nothing to show in a
    // grid and its markup is expected to stay as it was.
    const content = gallery('slideshow') + gallery('thumbnails') + gallery('thumbnails', '<figure></figure>');
    await show({ content });
    expect(section()?.querySelectorAll('.picture-gallery-widget figure')).toHaveLength(1);
    expect(section()?.querySelectorAll('.picture-gallery-wrapper .grid-gallery img')).toHaveLength(1);
    expect(section()?.querySelectorAll('.picture-gallery[data-type="thumbnails"]')).toHaveLength(1);

    // Spread into a plain object, so that the comparison covers exactly these three entries and
    // fails if another one is added.
    expect({ ...section()?.querySelector<HTMLElement>('.picture-gallery-figure')?.dataset }).toEqual({
      previewSrc: 'https://x.example/a.png',
      previewHeight: '200',
      previewWidth: '300',
    });

    // Without postprocessing, all three galleries keep their stored markup, including the two
    // converted above.
    await show({ content, skipPostprocessing: true, classes: ['teaser'] });
    expect(section()?.className).toBe('rich-text written teaser');
    expect(section()?.querySelectorAll('.picture-gallery')).toHaveLength(3);
  });

  it("renders the same text only once, and again after the user's groups have changed", async () => {
    await show({ content: '<p>text</p>' });
    const paragraph = main().querySelector('p');
    // Mounted directly with the same text. The paragraph must be the same node afterwards, which
    // comparing the text alone could not show.
    mount(main(), <RichText content="<p>text</p>" />);
    await Promise.resolve();
    expect(main().querySelector('p')).toBe(paragraph);
    // The text stays the same, so only the changed key can cause the new rendering.
    groups = 'a,b';
    await show({ content: '<p>text</p>' });
    expect(main().querySelector('p')).not.toBe(paragraph);
    expect(main().textContent).toBe('text');
  });

  it('discards a text that is still loading when it is replaced', async () => {
    const onFirst = vi.fn();
    const ref = createRef<RichText>();
    mount(
      main(),
      <RichText ref={ref} content={`${slow('old')}${gallery('thumbnails')}`} onAfterRender={onFirst} />,
    );
    // The old text has to be waiting for its widget before it is replaced, or there would be no
    // pending load to discard.
    await vi.waitFor(() => expect(finishSlow).toBeTypeOf('function'));
    // Kept separately, because the variable would be overwritten if another slow widget started.
    const finishOld = finishSlow;
    const onSecond = await show({ content: '<p>new</p>' });
    // The old widget finishes after the new text is already shown. It must then be disposed, its
    // callback must not run, and the new text must stay untouched.
    finishOld?.();
    await vi.waitFor(() => expect(disposed).toEqual(['old']));
    expect([onFirst.mock.calls.length, onSecond.mock.calls.length]).toEqual([0, 1]);
    expect(section()?.innerHTML).toBe('<p>new</p>');
    unmount(main());
  });

  it.each(hiddenInAttributes)('runs no script hidden in an attribute: %s', content => {
    serializeAttributesBare();
    const section = document.createElement('section');
    // Calls the preparation without mounting and parses its result again, so a script that appears
    // only in the second parse is found too. An empty result may be undefined.
    section.innerHTML = new RichText({ content }).prepareContent() ?? '';
    // The remaining "x" shows that the visible text survived, so the test cannot pass by dropping
    // everything.
    expect([findScripts(section), section.textContent]).toEqual([[], 'x']);
  });

  it('keeps table headers, and renders nothing for an empty text', async () => {
    await show({
      content: '<table><thead><tr><th>Day</th></tr></thead><tbody><tr><td>1</td></tr></tbody></table>',
    });
    expect(section()?.querySelector('.table-wrap th')?.textContent).toBe('Day');
    // Nothing is left of a text that has only a script, so not even an empty section may be
    // rendered.
    mount(main(), <RichText content="<script>1</script>" />);
    expect(main().innerHTML).toBe('');
  });

  // The columns are the link, the path given to the app's navigation, and whether it is opened
  // outside. The link under "prevent-clicks" expects neither, as a click that ends a drag must not
  // open anything.
  it.each([
    ['<a href="/content/page/2">x</a>', '/content/page/2', false],
    ['<a href="https://web.example/content/page/2">x</a>', '/content/page/2', false],
    ['<a href="https://x.example/">x</a>', undefined, true],
    ['<a href="#top">x</a>', undefined, true],
    ['<p title="prevent-clicks"><a href="/content/page/2">x</a></p>', undefined, false],
    // The widget manager has it already.
    ['<p class="content-widget-wrapper"><a href="https://x.example/">x</a></p>', undefined, true],
  ])('handles a click on a link: %s', async (content, path, isOutside) => {
    const openLink = vi.spyOn(uiUtil, 'openLink').mockReturnValue(false);
    await show({ content });
    const link = section()?.querySelector('a') as HTMLAnchorElement;
    // Set by a carousel while it is dragged; written content cannot have this class.
    if (link.parentElement?.title) link.parentElement.classList.add(link.parentElement.title);
    // Key presses reach the section as well, and an ordinary key such as "x" must not open the
    // link.
    link.dispatchEvent(new KeyboardEvent('keydown', { key: 'x', bubbles: true, cancelable: true }));
    expect(goTo).not.toHaveBeenCalled();
    const click = new MouseEvent('click', { bubbles: true, cancelable: true });
    link.dispatchEvent(click);
    // The number of calls matters for the last row: the widget manager and the text both see that
    // click, but the link may be opened only once.
    expect([goTo.mock.lastCall?.[0], openLink.mock.calls.length]).toEqual([path, isOutside ? 1 : 0]);
  });
});
