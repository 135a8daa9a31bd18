// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '../../app/App';
import { isForBrowser, leaveClicksToBrowser } from './browserClicks';
import { handleLinkClick, warnExternalLink } from './handleLinkClick';
import { splitLinkTarget, toLinkHref } from './linkTarget';
import { postReferrerMgr } from './postReferrer';
import { getQueryParam, setQueryParam } from './queryParams';
import { appSchemeRegex, linkLikeRegex, protocolPrefixRegex, urlDetectionRegex } from './urlPatterns';

/**
 * Runs the link modules in jsdom against a stubbed `we` and `NavigationMgr`, so that an outcome
 * shows up as a call of `openLink` or `goTo`, or as an entry in `shown`. Clicks are real DOM
 * events on markup written into the body; the helpers for targets, queries and patterns are called
 * directly. Mock calls are cleared before each test, but `shown`, the stored referrer and
 * listeners on `window` persist from one test to the next.
 */
const openLink = vi.fn();
const goTo = vi.fn();
/**
 * `vi.mock` is moved above the imports, so the array is hoisted too and exists whenever the mocked
 * class runs.
 */
const shown = vi.hoisted(() => [] as { options: Record<string, unknown>; onOk: (event: Event) => void }[]);
vi.mock('~/ui/widgets/dialog/Dialog', () => ({
  Dialog: class {
    /**
     * Keeps the callback, so that a test can press OK itself.
     */
    constructor(options: Record<string, unknown>, onOk: (event: Event) => void) {
      shown.push({ options, onOk });
    }
  },
}));

beforeEach(() => {
  // Restoring removes the spy on `getWhitelabelOption`; clearing empties the calls recorded by
  // `openLink` and `goTo`.
  vi.restoreAllMocks();
  vi.clearAllMocks();
  Object.assign(we, {
    util: {
      ui: {
        openLink,
        // `handleLinkClick` passes null and the href, `mayAsk` only the link; the default value
        // covers the second form.
        parseInternalLink: (link: Element | null, href = link?.getAttribute('href')) =>
          href?.startsWith('/') ? href : null,
        getAbsoluteURL: (url: string) => url,
        isOwnMediaHost: (url: string) => url.startsWith('https://media.example'),
      },
    },
    i18n: { get: (key: string) => key },
    authMgr: { getWebURL: () => 'https://web.example' },
  });
  vi.stubGlobal('NavigationMgr', { goTo, getPage: () => ({ id: 'profile' }) });
});

function click(markup: string, event: Event = new MouseEvent('click', { bubbles: true, cancelable: true })) {
  document.body.innerHTML = markup;
  // The body outlives the markup, so without `once` the handlers of earlier clicks would run
  // again.
  document.body.addEventListener(event.type, handleLinkClick, { once: true });
  document.querySelector('a')?.dispatchEvent(event);
  return event;
}

test('a link into the app navigates, and stores on which page it was clicked', () => {
  const event = click('<div class="page bookmarks"><a href="/content/page/1">x</a></div>');
  expect(goTo).toHaveBeenCalledWith('/content/page/1', { forceOverlay: false });
  expect(event.defaultPrevented).toBe(true);
  expect(postReferrerMgr.postReferrer).toBe('bookmark');
  // `.comment` is the closer ancestor, but `.profile-comments` comes earlier in the list and
  // decides.
  click('<div class="profile-comments"><p class="comment"><a href="/content/page/1">x</a></p></div>');
  expect(postReferrerMgr.postReferrer).toBe('profile');
});

test.each([
  ['links in rich text are ignored', '<div class="rich-text"><a href="/x">x</a></div>', undefined],
  [
    'keys other than Enter and Space are ignored',
    '<a href="/x">x</a>',
    new KeyboardEvent('keydown', { key: 'a', bubbles: true }),
  ],
  ['links in blocked areas are ignored', '<div class="prevent-clicks"><a href="/x">x</a></div>', undefined],
])('%s', (_, markup, event) => {
  // An undefined event selects the helper's default, a cancelable click.
  click(markup, event);
  expect([goTo.mock.calls, openLink.mock.calls]).toEqual([[], []]);
});

test('external sites open after a warning if the branch has the option', async () => {
  const event = click('<a href="https://x.example">x</a>');
  // Without the option, `needsWarning` is false and the click goes straight to `openLink`.
  expect(openLink).toHaveBeenCalledExactlyOnceWith({ useDefault: true }, event);

  vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true);
  expect(click('<a href="https://x.example">x</a>').defaultPrevented).toBe(true);
  // The dialog is imported dynamically, so it appears only after the click has been handled.
  await vi.waitFor(() => expect(shown).toHaveLength(1));
  // The one call is still that of the first click: nothing opens before the user confirms.
  expect(openLink).toHaveBeenCalledOnce();
  expect(shown[0].options.okButtonLink).toBe('https://x.example');
  const confirmed = new MouseEvent('click');
  shown[0].onOk(confirmed);
  expect(openLink).toHaveBeenLastCalledWith({ useDefault: false }, confirmed);
  // In the shell, the button's own link must not open as well.
  Object.assign(we, { native: 'ios' });
  // Must be cancelable, or `preventDefault` would leave `defaultPrevented` false.
  const tapped = new MouseEvent('click', { cancelable: true });
  shown[0].onOk(tapped);
  expect([openLink.mock.lastCall, tapped.defaultPrevented]).toEqual([
    [{ useDefault: expect.any(Boolean) }, 'https://x.example'],
    true,
  ]);
  // `beforeEach` does not reset this, and `leaveClicksToBrowser` does nothing in a native shell.
  Object.assign(we, { native: false });

  const warns = (markup: string) => {
    document.body.innerHTML = markup;
    return warnExternalLink(document.querySelector('a') as HTMLAnchorElement);
  };
  // Of the schemes without a host, only `mailto:` is exempt from the warning.
  expect(warns('<a href="tel:1">x</a>')).toBe(true);
  expect(warns('<a href="mailto:a@b.example">x</a>')).toBe(false);
  expect(warns('<a href="Mailto:a@b.example">x</a>')).toBe(false);
  expect(warns('<a name="here">x</a>')).toBe(false);
  expect(warns('<a href="https://media.example/plan.pdf">x</a>')).toBe(false);
  // The class also counts on the direct parent, but not further up.
  expect(warns('<p class="default-link-handling"><a href="https://x.example">x</a></p>')).toBe(false);
});

test('link targets can be entered with or without a scheme', () => {
  expect(toLinkHref('link', 'x.example')).toBe('https://x.example');
  expect(toLinkHref('link', 'ftp://x.example')).toBe('ftp://x.example');
  expect(toLinkHref('link', 'mailto:a@b.example')).toBe('mailto:a@b.example');
  expect(toLinkHref('link', 'Mailto:a@b.example')).toBe('mailto:a@b.example');
  expect(toLinkHref('link', '/news')).toBe('https://web.example/news');
  expect(toLinkHref('email', 'a@b.example')).toBe('mailto:a@b.example');
  // The prefix is already there and is not added twice.
  expect(toLinkHref('phone', 'tel:12')).toBe('tel:12');
  expect(splitLinkTarget('mailto:a@b.example')).toEqual({ targetType: 'email', targetUrl: 'a@b.example' });
});

test('query parameters can be read from and set in any URL', () => {
  expect(getQueryParam('language', '?language=de&language=en')).toBe('de');
  // Setting replaces the first `a` and drops the second; `b` and the fragment stay.
  expect(setQueryParam('/x?a=1&a=3&b=2#top', 'a', '2')).toBe('/x?a=2&b=2#top');
  expect(setQueryParam('https://x.example/y', 'a', '2')).toBe('/y?a=2');
});

test('finds URLs in texts', () => {
  // The bracket pair belongs to the first URL, but the full stop after it does not, because an
  // address cannot end in one.
  const text = 'See https://x.example/a_(b). Or WWW2.y.example, or mail a.b@z.example!';
  expect(text.match(urlDetectionRegex)).toEqual([
    'https://x.example/a_(b)',
    'WWW2.y.example',
    'a.b@z.example',
  ]);
  expect(['//x', 'https://x', 'mailto:x'].map(url => protocolPrefixRegex.test(url))).toEqual([
    true,
    true,
    false,
  ]);
  // The first scheme is `trovane-` plus the branch slug, or plus `trovane` if there is none. Case
  // matters here, unlike in the other patterns.
  expect(['trovane-trovane://x', 'trovane://x', 'Trovane://x'].map(url => appSchemeRegex.test(url))).toEqual([
    true,
    true,
    false,
  ]);
  // A single word needs four characters: three for the word and one for the final `\S`. So `/a`
  // fails, and the long path fails because no word follows the space.
  expect(['/content/page', '/a', `/${'a'.repeat(100)} !`].map(path => linkLikeRegex.test(path))).toEqual([
    true,
    false,
    false,
  ]);
});

// The target is the inner `<b>`, from which `closest` looks for the link. In the fourth case it
// stops at the button, which is no `a[href]`.
test.each([
  ['<a href="/x"><b>x</b></a>', { ctrlKey: true }, true],
  ['<a href="/x"><b>x</b></a>', { button: 1 }, true],
  ['<a href="/x"><b>x</b></a>', {}, false],
  ['<a href="/x"><button><b>x</b></button></a>', { ctrlKey: true }, false],
  ['<a href="#"><b>x</b></a>', { ctrlKey: true }, false],
  ['<a href="/logout" data-page-id="logout"><b>x</b></a>', { ctrlKey: true }, false],
])('whether the browser opens %s, clicked with %o', (markup, init, expected) => {
  document.body.innerHTML = markup;
  const event = new MouseEvent('click', init);
  // The event need not bubble: dispatching it sets the `target` that `isForBrowser` reads.
  document.querySelector('b')?.dispatchEvent(event);
  expect(isForBrowser(event)).toBe(expected);
});

test('a click for a new tab reaches the handlers only if they may ask first', () => {
  // These capturing listeners on `window` run before those on the link and are never removed, so
  // they would affect any test added below.
  leaveClicksToBrowser();
  const handled: string[] = [];
  const click = (href: string, type: string, init: MouseEventInit) => {
    document.body.innerHTML = `<a href="${href}">x</a>`;
    const link = document.querySelector('a');
    // Logs the type that was dispatched, not the one received: a middle click arrives here as a
    // `click`.
    link?.addEventListener('click', event => handled.push(`${type} ${href} ${event.ctrlKey}`));
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, ...init });
    link?.dispatchEvent(event);
    return event.defaultPrevented;
  };
  const clickAll = () =>
    ['/x', 'https://x.example'].map(href => [
      click(href, 'click', { ctrlKey: true }),
      click(href, 'auxclick', { button: 1 }),
    ]);
  clickAll();
  expect(handled).toEqual([]);
  vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true);
  // Only the middle click on the external link is prevented, since a `click` with `ctrlKey`
  // replaces it. The internal link never asks, so the browser keeps both of its clicks.
  expect(clickAll()).toEqual([
    [false, false],
    [false, true],
  ]);
  expect(handled).toEqual(['click https://x.example true', 'auxclick https://x.example true']);
});
