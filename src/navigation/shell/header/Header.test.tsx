// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import '~/foundation/server/api';
import type { Platform, User } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { mount } from '~/foundation/state/dom/mount';
import { unreadManager } from '../../menus/unreadManager';
import { loadComponentHeader } from './componentHeader';
import { Header, type HeaderOptions } from './Header';
import { HeaderBar } from './HeaderBar';

// Header asks for the component synchronously, so it has to be loaded before the first test runs.
await loadComponentHeader();

/**
 * Stands for the open page; the back button of an overlay is expected to call its _onClose.
 */
const overlay = { _onClose: vi.fn() };

/**
 * Call this before creating a header, because the constructor already chooses between component
 * and markup. Desktops get the component in any case, phones only with isReworked.
 */
function runOn(platform: Platform, isReworked = false) {
  Object.assign(we, { platform, mobile: platform !== 'web' });
  vi.spyOn(authMgr, 'useHeaderRework').mockReturnValue(platform === 'web' || isReworked);
}

// The tests change shared objects: the unread state, the current URL and the global NavigationMgr.
// Without this reset, a badge switched on in one test would show up in the next. Header reads
// isMainPage and page while it fills in its defaults.
beforeEach(() => {
  vi.restoreAllMocks();
  Object.assign(unreadManager, { _globalUnreadCount: undefined, _hasUnseenNotifications: false });
  Object.assign(we, { currentURL: 'content/page/1', getHomeLink: () => '/home' });
  Object.assign(globalThis, {
    NavigationMgr: { page: null, isMainPage: () => false, getPage: () => overlay, openSidebar: vi.fn() },
  });
});

/** The parts of the header in order, each with its text. */
const outline = (element: Element) =>
  [...element.children].map(child => `${child.className || child.localName}: ${child.textContent}`);

const save = { type: 'save right', text: 'Save' };
/**
 * The special characters reveal a title that is inserted as HTML: "<b>" would then become an
 * element and vanish from the text.
 */
const title = { text: 'R&D <b>' };

// Each row has a name, a platform, the options and the expected parts. An empty object in first
// place stands for the standard back button, and null means that there is none. The title comes
// first because the markup header adds it before the buttons. With the logo, the null entry leaves
// no trace in the outline.
test.each<[string, Platform, HeaderOptions, string[]]>([
  [
    'has a back button',
    'ios',
    { title, buttons: [{}, save] },
    ['title: R&D <b>', 'back: back', 'save right: Save'],
  ],
  [
    'has the title inside the back button',
    'android',
    { title, subtitle: 'Two', buttons: [{}] },
    ['back: R&D <b> Two'],
  ],
  [
    'has no back button if the page leaves it out',
    'android',
    { title, buttons: [null, save] },
    ['title: R&D <b>', 'save right: Save'],
  ],
  [
    'keeps the title outside the back button of a search header',
    'android',
    { type: 'search-header', title, buttons: [{}] },
    ['title: R&D <b>', 'back: R&D <b>'],
  ],
  ['shows the logo', 'ios', { title, buttons: [null], withLogo: true }, ['title: R&D <b>', 'logo: ']],
  [
    'has no logo if there is a button on the left',
    'ios',
    { buttons: [null, { type: 'left' }], withLogo: true },
    ['left: '],
  ],
])('the markup header %s', (_name, platform, options, expected) => {
  runOn(platform);
  const given = structuredClone(options.buttons);
  // The list is taken out before the header is created, because the constructor puts a new list
  // into the same options object. Reading options.buttons afterwards would compare the wrong one.
  const { buttons } = options;
  expect(outline(new Header(options).getWidget())).toEqual(expected);
  // The page reuses the same list for its next header.
  expect(buttons).toEqual(given);
});

test('the menu button on a phone has a badge if there is something new', () => {
  runOn('ios');
  // Creates a new header for each reading, since the badge is set while the markup is built.
  const readBadge = () => {
    const menuButton = { type: 'menu-button right we-icon', text: 'm', label: 'sidebar.title' };
    const header = new Header({ title, buttons: [null, menuButton] }).getWidget();
    const button = header.querySelector('.menu-button');
    return [!!button?.querySelector('.unread-count:not(.hidden)'), button?.getAttribute('aria-label')];
  };
  expect(readBadge()).toEqual([false, 'sidebar.title']);
  unreadManager._hasUnseenNotifications = true;
  expect(readBadge()).toEqual([true, 'sidebar.title.with-unreads']);
});

/**
 * Reduces each button on one side to its header-button class, so that other classes do not matter.
 */
const namesIn = (element: Element, side: string) =>
  [...element.querySelectorAll(`.header-${side}-container button`)].map(
    ({ className }) => /header-button-\w+/.exec(className)?.[0],
  );

const Custom = () => <i>own</i>;
const handlers = { onBack: vi.fn(), onOpenSidebar: vi.fn(), onOpenMenu: vi.fn() };

// All three handlers are passed on every platform, so the differences come from HeaderBar alone.
// With a back button, Android drops the sidebar button and shows the menu on the right, while iOS
// has the sidebar button there. The web shows none of them.
test.each<[Platform, string[], string[]]>([
  ['android', ['header-button-back'], ['header-button-menu']],
  ['ios', ['header-button-back'], ['header-button-sidebar']],
  ['web', [], []],
])('on %s the header has the buttons of the platform', (platform, left, right) => {
  runOn(platform);
  const element = document.createElement('div');
  mount(element, <HeaderBar title="Title" {...handlers} />);
  expect([namesIn(element, 'left'), namesIn(element, 'right')]).toEqual([left, right]);
});

// The platform and the header stay the same in both rows; only the user decides which button
// appears.
test.each([
  ['the personal menu for users', { id: 'u' } as User, 'header-button-menu'],
  ['information about the app for visitors', undefined, 'header-button-about'],
])('the right button on Android opens %s', (_what, user, name) => {
  runOn('android', true);
  vi.spyOn(authMgr, 'getUser').mockReturnValue(user);
  const element = new Header({ title, asOverlay: false }).getWidget();
  expect(namesIn(element, 'right')).toEqual([name]);
});

test('the component header shows buttons with a component, closes its overlay and updates the unread count', () => {
  runOn('ios', true);
  // The component header insists on asOverlay, while the markup header in the tests above does
  // without it.
  expect(() => new Header({ title })).toThrow('The header option `asOverlay` must not be empty!');

  const own = { component: <Custom />, position: 'right' as const };
  const element = new Header({ title, buttons: [{}, save, own], asOverlay: true }).getWidget();
  // The save button has no component and is therefore missing from the text, whereas the element
  // given as a component appears after the title.
  expect(element.textContent).toBe('\ue80abackR&D <b>own');
  element.querySelector<HTMLElement>('.header-button-back')?.click();
  expect(overlay._onClose).toHaveBeenCalledOnce();
  // With null in first place the back button is gone, and an overlay gets no sidebar button in its
  // place.
  expect(
    new Header({ title, buttons: [null], asOverlay: true }).getWidget().querySelector('button'),
  ).toBeNull();

  // A single header is used from here on. getWidget returns the same element each time, so a
  // changed label proves that the header updated itself.
  const page = new Header({ title, asOverlay: false });
  const sidebarButton = () => page.getWidget().querySelector('.header-button-sidebar')?.ariaLabel;
  expect(sidebarButton()).toBe('sidebar.title');
  unreadManager._globalUnreadCount = '12+';
  // Setting the count alone announces nothing; the event tells the header to read it.
  unreadManager.emit('hasUnreadsChanged', {});
  expect(sidebarButton()).toBe('sidebar.title.with-unreads');
  page.dispose();
  // Disposing empties the element, but the header still holds on to it, so getWidget does not
  // build a new one.
  expect(page.getWidget().childElementCount).toBe(0);
});

test('the logo on a desktop links to the home page, except on that page', () => {
  runOn('web');
  // Each call builds a new header, so that the logo is set up for the URL of that moment. It
  // returns the class names of the image, not a boolean.
  const isLink = () => new Header({ title, asOverlay: false }).getWidget().querySelector('img')?.className;
  expect(isLink()).toContain('home-link');
  we.currentURL = 'home';
  expect(isLink()).not.toContain('home-link');
});
