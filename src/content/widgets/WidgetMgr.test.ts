// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import uiUtil from '~/ui/util/ui';
import type { ContentWidget, WidgetConfig } from './ContentWidget';
import { WidgetMgr } from './WidgetMgr';

const goTo = vi.fn();
/**
 * Shared by all test widgets, which append their lifecycle calls, so its order is the order in
 * which the manager called them. It is emptied in place before each test.
 */
const log: string[] = [];

class Box implements ContentWidget {
  /**
   * Created once per instance, because `getWidget` has to return the same element for each call.
   */
  readonly element = document.createElement('div');
  wrapperClassName = 'box-wrapper';
  /**
   * The inner markup is inserted as it is, so widgets nested in it become elements that the
   * manager has to render too.
   */
  constructor(readonly config: WidgetConfig = {}) {
    this.element.innerHTML = config.innerHTML ?? '';
  }
  getWidget(): HTMLElement | Promise<HTMLElement> {
    return this.element;
  }
  afterRender(root: HTMLElement) {
    // Records whether the element is inside the content at the moment of the call, which shows
    // that the hook runs after insertion.
    log.push(`${this.config.name} after, connected ${root.contains(this.element)}`);
  }
  refresh() {
    log.push(`${this.config.name} refreshed`);
  }
  dispose() {
    log.push(`${this.config.name} disposed`);
  }
}
/**
 * Stays pending until a test calls `Slow.finish`, so the test can change the content in the middle
 * of a render.
 */
class Slow extends Box {
  static finish: () => void;
  override getWidget() {
    return new Promise<HTMLElement>(resolve => {
      Slow.finish = () => resolve(this.element);
    });
  }
}
/**
 * Throws synchronously instead of returning a rejected promise.
 */
class Broken extends Box {
  override getWidget(): never {
    throw new Error('broken');
  }
}
/** Fills itself at once when its data is there already. */
class Feed extends Box {
  mayBeEmpty = true;
  override getWidget() {
    // The microtask runs after `getWidget` has returned, but possibly before the manager has
    // finished with the element. The call is optional because `onShow` is set only for widgets
    // that may hide.
    if (this.config.posts === 'cached') void Promise.resolve().then(() => this.config.onShow?.(this.element));
    return this.element;
  }
}
class Plain extends Box {
  ignoreTitle = true;
  ignoreOnCard = true;
}
// `Box` is registered under its real name before that name becomes "e" below. The tracking types
// expected later, `{ Box: 2 }`, can therefore not come from the class name.
for (const Class of [Box, Slow, Broken, Feed, Plain])
  zura.setModule(`trovane.content.widgets.${Class.name}`, Class);
// As in the production build.
Object.defineProperty(Box, 'name', { value: 'e' });

/**
 * Names and motto contain entities, as stored. Decoded once they look like tags, so a test can
 * tell text from markup that was parsed by mistake.
 */
const user = {
  id: 'u1',
  firstName: 'Ada',
  lastName: '&lt;b&gt;Brandt&lt;/b&gt;',
  groupIDs: ['a1', 'b2'],
  profile: { motto: '&lt;img src=x onerror=alert(1)&gt;"', team: 'Nord', site: 'javascript:alert(1)' },
};
/**
 * `getUser` reads this variable at call time, so a test can sign the user out between two renders.
 */
let signedIn: object | undefined = user;

beforeEach(() => {
  vi.clearAllMocks();
  log.length = 0;
  signedIn = user;
  document.body.innerHTML = '';
  Object.assign(we, {
    mobile: false,
    compact: false,
    touch: false,
    native: false,
    platform: 'web',
    i18n: { get: (key: string) => key },
    authMgr: {
      getUser: () => signedIn,
      getBranch: () => ({ name: 'K-VOR', slug: 'k-vor' }),
      getWebURL: () => 'https://web.example',
      isPrivilegedArea: () => false,
    },
  });
  vi.stubGlobal('NavigationMgr', { goTo, getPage: () => ({ id: 'staticPage', menuItemID: 'p1' }) });
});

// No link leaves the test.
window.addEventListener('click', event => event.preventDefault());

/**
 * `settings` and `inner` are pasted in unescaped, so a test can pass several attributes, nested
 * widgets or broken markup.
 */
const widget = (type: string, settings = '', inner = '') =>
  `<div data-widget-src="internal://trovane.content.widgets.${type}" ${settings}>${inner}</div>`;

/**
 * Each call uses a new root and a new manager, so one test can compare the views of readers and
 * the editor.
 */
async function render(html: string, isEditor = false) {
  const root = document.createElement('section');
  root.innerHTML = html;
  document.body.append(root);
  const manager = new WidgetMgr('key', isEditor);
  await manager.render(root);
  return { root, manager };
}

describe('widget manager', () => {
  it('replaces widgets in place, nested ones too, and removes those that fail', async () => {
    const inner = widget('Box', 'data-widget-conf-name="inner"', 'deep');
    const { root, manager } = await render(
      `<p>start</p>${widget('Box', 'class="mceNonEditable own" data-widget-conf-name="outer" data-widget-conf-id="7"', inner)}` +
        `${widget('Broken', '', inner)}${widget('Unknown')}${widget('constructor')}` +
        `<div data-widget-src="internal://we.api.call">x</div><p>end</p>`,
    );
    // The four elements that cannot be rendered vanish together with their content, including the
    // box inside `Broken`. The wrapper keeps the class "own" but loses "mceNonEditable".
    expect(root.innerHTML).toBe(
      '<p>start</p><div class="content-widget-wrapper box-wrapper own"><div class="content-widget" data-widget-id="7">' +
        '<div class="content-widget-wrapper box-wrapper"><div class="content-widget">deep</div></div>' +
        '</div></div><p>end</p>',
    );
    expect(manager._getTrackingInfo()).toEqual({ total: 2, types: { Box: 2 } });
    // The first entry comes from `Broken`, which has no name setting: a widget that fails is
    // disposed too. The outer widget's hook runs before the inner one's.
    expect(log).toEqual(['undefined disposed', 'outer after, connected true', 'inner after, connected true']);

    log.length = 0;
    // Resuming the app refreshes the widgets. The second call, after `dispose`, must add nothing
    // to the log, which proves that the callback was removed.
    AppVisibility.executeResumeCallbacks();
    manager.dispose();
    AppVisibility.executeResumeCallbacks();
    expect(log).toEqual(['outer refreshed', 'inner refreshed', 'outer disposed', 'inner disposed']);
  });

  it('discards widgets that are still loading when the content is replaced', async () => {
    const root = document.createElement('section');
    root.innerHTML = widget(
      'Slow',
      'data-widget-conf-name="slow"',
      widget('Box', 'data-widget-conf-name="later"'),
    );
    const manager = new WidgetMgr();
    const done = manager.render(root);
    // `finish` does not exist until `getWidget` has run, so the render is known to be waiting from
    // here on.
    await vi.waitFor(() => expect(Slow.finish).toBeTypeOf('function'));
    manager.disposeWidgets();
    // The pending render must leave this new markup alone, although it sits in the same root.
    root.innerHTML = widget('Box', 'data-widget-conf-name="new"');
    Slow.finish();
    await done;
    expect([root.querySelectorAll('.content-widget').length, manager._widgets.length]).toEqual([0, 0]);
    // The slow widget is disposed exactly once, and "later", nested in it, never appears.
    expect(log).toEqual(['slow disposed']);
    // `disposeWidgets` leaves the manager usable, so the same instance can render the new content.
    await manager.render(root);
    expect(log.slice(1)).toEqual(['new after, connected true']);
  });

  it('replaces placeholders with data of the user, as text', async () => {
    const { root, manager } = await render(
      widget(
        'Box',
        'data-widget-title="For {{user.fullName}} &amp; {{user.profile.motto}}" data-widget-conf-name="{{user.profile.motto}}"' +
          ' data-widget-visible-onlyif-groups="{{user.groupIDs}}"',
        '<p title="{{ user.profile.motto }}">{{user.firstName}} {{user.profile.motto}}{{user.none}}{{branch.slug}}</p>',
      ),
    );
    const { config } = manager._widgets[0] as Box;
    expect(root.querySelector('.content-widget-title')?.textContent).toBe(
      'For Ada <b>Brandt</b> & <img src=x onerror=alert(1)>"',
    );
    expect(root.querySelectorAll('img, b')).toHaveLength(0);
    // An unknown placeholder such as `user.none` becomes empty text, so the motto and the slug
    // stand side by side.
    expect(root.querySelector('p')?.textContent).toBe('Ada <img src=x onerror=alert(1)>"k-vor');
    // Settings receive the decoded characters, not entities, as they are plain strings to the
    // class.
    expect(config.name).toBe('<img src=x onerror=alert(1)>"');

    const markup = widget(
      'Box',
      'data-widget-title="{{user.firstName}}" data-widget-conf-name="{{user.id}}"',
      '{{user.id}}',
    );
    // In the editor the placeholders have to survive in the settings and the markup. Otherwise
    // saving would write one user's data into the content for everybody.
    const editor = await render(markup, true);
    const { config: stored } = editor.manager._widgets[0] as Box;
    expect([stored.name, stored.innerHTML, stored.outerHTML]).toEqual(['{{user.id}}', '{{user.id}}', markup]);
  });

  // In the first case the braces span the end of a tag. Replacing them in the markup string would
  // remove `">` and turn the text behind it into real attributes, including `onerror`. The last
  // column selects what must not exist afterwards.
  it.each([
    ['braces across a tag', '<img title="{{">}}" src="/x" onerror="alert(1)"<b></b>', '[onerror]'],
    ['a script URL as value', '<a href="{{user.profile.site}}">x</a>', '[href]'],
  ])('placeholders cannot run scripts: %s', async (_, inner, danger) => {
    const { root } = await render(widget('Box', '', inner));
    // The widget itself still has to render; only the dangerous part may be absent.
    expect([root.querySelectorAll('.content-widget').length, root.querySelector(danger)]).toEqual([1, null]);
  });

  // The cases fix how values are compared. " Wide " matches despite spaces and capitals, and
  // outweighs a device visibility of "none". "web,ios" does not match "web", because an
  // environment rule is a single token. Group ids ignore case, but the space in "c3, b2" prevents
  // a match.
  it.each([
    ['device-visibility="none"', false],
    ['device-visibility="desktop"', true],
    ['device-visibility="mobile"', false],
    ['device-visibility="none" data-widget-visible-onlyif=" Wide "', true],
    ['x="" data-widget-visible-onlyif="web,ios"', false],
    ['x="" data-widget-visible-unless="web"', false],
    ['x="" data-widget-visible-onlyif-groups="c3,B2"', true],
    ['x="" data-widget-visible-onlyif-groups="c3, b2"', false],
    ['x="" data-widget-visible-unless-groups="a1"', false],
  ])('applies the visibility rules: %s', async (rules, isShown) => {
    // The prefix completes the first attribute of each case, so rules that need no setting begin
    // with a dummy `x=""`.
    const markup = widget('Box', `data-widget-conf-${rules}`);
    expect((await render(markup)).manager._widgets).toHaveLength(isShown ? 1 : 0);
    // The editor shows the widget whatever the rules say, as it could not be edited otherwise.
    expect((await render(markup, true)).manager._widgets).toHaveLength(1);
  });

  it('hides an empty widget until it has content, and applies group rules to visitors', async () => {
    const { root } = await render(
      widget('Feed', 'data-widget-conf-hide-if-empty="true"') +
        widget('Feed', 'data-widget-conf-hide-if-empty="true" data-widget-conf-posts="cached"') +
        widget('Feed', 'data-widget-conf-hide-if-empty="false"'),
    );
    // The first feed never reports content and stays hidden. The second calls `onShow` during the
    // render, which must not be overridden by hiding it afterwards. The third has hiding switched
    // off.
    const isHidden = [...root.children].map(({ classList }) => classList.contains('hide-widget'));
    expect(isHidden).toEqual([true, false, false]);
    signedIn = undefined;
    const rules = (kind: string) => widget('Box', `data-widget-visible-${kind}-groups="a1"`);
    // A visitor belongs to no group, so of the two rules for "a1" just one lets its widget
    // through.
    expect((await render(rules('onlyif') + rules('unless'))).manager._widgets).toHaveLength(1);
  });

  it('shows title and card according to the markup and the class', async () => {
    const frame = (more: string) => `data-widget-title="<i>News</i>" data-widget-on-card="true" ${more}`;
    const { root } = await render(
      widget('Box', frame('data-widget-title-link="/content/page/2"')) +
        widget('Box', frame('data-widget-title-link=" java&#10;script:alert(1)"')) +
        widget('Box', 'data-widget-title="<i></i>" data-widget-on-card="false"') +
        widget('Plain', frame('')),
    );
    const heads = [...root.children].map(wrapper => [
      wrapper.querySelector('h2')?.innerHTML,
      wrapper.classList.contains('widget-on-card'),
    ]);
    // Tags inside the title are dropped. A script address, even with a line break hidden in it,
    // leaves a plain span instead of a link. A title consisting only of tags gives no heading, and
    // `Plain` declines both title and card.
    expect(heads).toEqual([
      ['<a href="/content/page/2">News</a>', true],
      ['<span>News</span>', true],
      [undefined, false],
      [undefined, false],
    ]);
    const editor = await render(widget('Box', frame('data-widget-title-link="/content/page/2"')), true);
    // Without `href` the title looks like a link but leads nowhere while editing.
    expect(editor.root.querySelector('h2')?.innerHTML).toBe('<a>News</a>');
  });

  // The last two columns are the paths expected on desktop and phone, where null means no
  // navigation. On phones "overlay" is added to the path before the query, so
  // "/content/page/2/?a=1#b" becomes "/content/page/2/overlay?a=1#b".
  it.each([
    ['an internal page', '<a href="/content/page/2">x</a>', '/content/page/2', '/content/page/2/overlay'],
    [
      'with a query',
      '<a href="/content/page/2/?a=1#b">x</a>',
      '/content/page/2/?a=1#b',
      '/content/page/2/overlay?a=1#b',
    ],
    ['in a feed', '<p class="news-feed-wrapper"><a href="/content/page/2">x</a></p>', null, null],
    [
      '"read more" in a feed',
      '<p class="news-feed-wrapper"><a class="read-more internal-link" href="/n">x</a></p>',
      '/n',
      '/n/overlay',
    ],
    ['a picture', '<p class="grid-gallery"><a href="/content/page/2">x</a></p>', null, null],
    ['a blocked area', '<p class="prevent-clicks"><a href="/content/page/2">x</a></p>', null, null],
    ['an external page', '<a href="https://x.example/">x</a>', null, null],
  ])('handles clicks on links in widgets: %s', async (_, link, onDesktop, onPhone) => {
    const openLink = vi.spyOn(uiUtil, 'openLink').mockReturnValue(true);
    // The second link lies outside any widget, so the manager must not react to it.
    const { root, manager } = await render(
      `${widget('Box', '', link)}<a href="/content/page/9">not ours</a>`,
    );
    // Rendering the same root again must not add a second click handler, or each click would
    // navigate twice.
    await manager.render(root);
    const click = () => {
      for (const anchor of root.querySelectorAll('a')) anchor.click();
    };
    click();
    Object.assign(we, { mobile: true });
    click();
    // Flattening the calls compares their arguments in order: first the desktop click, then the
    // phone click.
    expect(goTo.mock.calls.flat()).toEqual([onDesktop, onPhone].filter(Boolean));
    // An external link goes to `openLink` once per click, hence twice over both devices.
    expect(openLink).toHaveBeenCalledTimes(link.includes('https:') ? 2 : 0);
  });

  it('asks before an external page opens, if the branch wants that', async () => {
    const openLink = vi.spyOn(uiUtil, 'openLink').mockReturnValue(true);
    vi.spyOn(App, 'getWhitelabelOption').mockReturnValueOnce(true);
    const { root } = await render(widget('Box', '', '<a href="https://x.example/">x</a>'));
    root.querySelector('a')?.click();
    // The dialog appears asynchronously. Since its button is not pressed, the page must still be
    // unopened at the end.
    await vi.waitFor(() => expect(document.querySelector('.dialog .ok-button')).toBeTruthy());
    expect(openLink).not.toHaveBeenCalled();
  });
});
