/**
 * Skip links to the parts of the page, the first target of the Tab key on desktops. They are visible only while
 * focused.
 */
import type { KeyboardEvent, MouseEvent } from 'react';
import { styled } from 'styled-components';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { BaseProviders } from '~/ui/BaseProviders';
import { ThemeColors } from '~/ui/theme/palette';
import uiUtil from '~/ui/util/ui';
import { isMegaMenuEnabled } from '../menus/initializeNavigation';
import { markFocusWithin } from './markFocusWithin';

/**
 * The areas that focusArea can reach. A new one also needs a selector in targets, which the Record
 * type enforces.
 */
type Area = 'content' | 'header' | 'sidebar' | 'mega-menu';

/**
 * An entry has either an area or a link. handle and the href below tell them apart by the presence
 * of "area".
 */
type QuickNavEntry = { title: string; label: string } & ({ area: Area } | { link: string });

/**
 * Milliseconds between the start of a navigation and the move of the focus.
 */
const FOCUS_DELAY = 10;

/**
 * focusArea looks for these below the header element or, for the other areas, below
 * uiUtil.wrapperEl. The first match gets the focus.
 */
const targets: Record<Area, string> = {
  content: '#content',
  header: '[tabindex="0"]',
  sidebar: '#sidebar .item:first-of-type',
  'mega-menu': '#mega-menu .item:first-of-type',
};

const textsOf = (name: string) => ({
  title: we.i18n.get(`KeyboardQuickNav.${name}.title`),
  label: we.i18n.get(`KeyboardQuickNav.${name}.label`),
});

/**
 * The list is built once, when the module loads. Translations, the menu setting and the session
 * must be ready by then, and later changes to them do not reach it.
 */
const entries: QuickNavEntry[] = [
  { ...textsOf('content'), area: 'content' },
  { ...textsOf('header'), area: 'header' },
  { ...textsOf('sidebar'), area: isMegaMenuEnabled() ? 'mega-menu' : 'sidebar' },
];
// Visitors have no settings, so they get the three area links alone.
if (!we.isPublic && we.authMgr.getUser()) entries.push({ ...textsOf('settings'), link: '/settings' });

markFocusWithin();

/**
 * Drops the current focus first, which also leaves the skip links, and then focuses the target
 * without scrolling. If the root or the target is missing, nothing has the focus afterwards.
 */
function focusArea(area: Area) {
  uiUtil.blur();
  const root = area === 'header' ? document.getElementById('header') : uiUtil.wrapperEl;
  root?.querySelector<HTMLElement>(targets[area])?.focus({ preventScroll: true });
}

/**
 * A link that cannot be parsed as internal is used unchanged. The current URL is compared without
 * a leading slash, so "/settings" counts as open when the URL is "settings"; then only the focus
 * moves.
 */
function openLink(link: string) {
  const path = uiUtil.parseInternalLink(null, link) ?? link;
  if (NavigationMgr.getCurrentURL() !== path.replace(/^\//, '')) NavigationMgr.goTo(path);
  // The navigation is not awaited. The short delay gives the new content a chance to be in place
  // before it is focused.
  setTimeout(() => focusArea('content'), FOCUS_DELAY);
}

/**
 * Serves clicks and key presses alike. Events that are no trigger return before preventDefault, so
 * they keep their normal effect. For the others, the browser must not follow the href as well.
 */
function handle(event: MouseEvent | KeyboardEvent, entry: QuickNavEntry) {
  if (!Accessibility.isTriggerEvent(event.nativeEvent)) return;
  event.preventDefault();
  if ('area' in entry) focusArea(entry.area);
  else openLink(entry.link);
}

/**
 * The wrapper is shrunk to one nearly transparent pixel instead of being hidden with display or
 * visibility, because hidden links could not receive the focus. The class ally-focus-within
 * expands it to a dark layer over the whole window.
 */
const Wrapper = styled.div`
  position: fixed;
  z-index: 500;
  top: 0;
  left: 0;
  overflow: hidden;
  width: 1px;
  height: 1px;
  opacity: 0.0001;

  &.ally-focus-within {
    width: 100%;
    height: 100%;
    background: ${ThemeColors.overlayDark};
    opacity: 1;
  }
`;

const List = styled.div`
  position: absolute;
  top: 50%;
  left: 50%;
  width: 80%;
  max-width: 450px;
  overflow: hidden;
  border-radius: 12px;
  background: ${ThemeColors.backgroundBase};
  transform: translate(-50%, -50%);
`;

const Link = styled.a`
  display: block;
  padding: 14px 24px;
  color: ${ThemeColors.text};
  font-size: 18px;
  line-height: 28px;

  &:focus {
    background: ${({ theme }) => theme.bgColorDarkened1 || ThemeColors.backgroundLevel4};
    box-shadow: none;
    color: ${({ theme }) => theme.textColor || ThemeColors.textLight};
    font-weight: 700;
    outline: none;
  }
`;

/**
 * Escape drops the focus from anywhere in the list, since the key event bubbles up to the wrapper.
 * The titles serve as keys and so have to differ.
 */
export const KeyboardQuickNav = () => (
  <BaseProviders>
    <Wrapper
      className="keyboard-quick-nav--wrapper"
      onKeyDown={({ key }) => key === 'Escape' && uiUtil.blur()}
    >
      <List role="navigation" className="keyboard-quick-nav--list">
        {entries.map(entry => (
          <Link
            key={entry.title}
            className="keyboard-quick-nav--item text-color"
            tabIndex={0}
            aria-label={entry.label}
            href={'area' in entry ? `#${entry.area}` : entry.link}
            onClick={event => handle(event, entry)}
            onKeyDown={event => handle(event, entry)}
          >
            {entry.title}
          </Link>
        ))}
      </List>
    </Wrapper>
  </BaseProviders>
);
