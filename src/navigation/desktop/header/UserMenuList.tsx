/** The user menu in the desktop header: personal entries, administration and sign-out. */
import { type KeyboardEvent, type MouseEvent, useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { toPlainText } from '~/ui/util/text/plainText';
import type { MenuEntry } from '../../menus/MenuEntry';
import { getPersonalEntries, getProfileEntry } from '../../menus/menuEntries';
import { onMenuItemClick } from '../../menus/menuItemUtil';

/**
 * Lists the entries of the user menu and passes clicks on to the shared menu handler. The entries
 * are kept in state and built again on menuChanged, while the open state belongs to the parent. A
 * click normally closes the menu first and then runs the entry's action; arrow keys move the focus
 * within the list.
 */
interface UserMenuListProps {
  setIsComponentVisible: (isVisible: boolean) => void;
  menuOpen: boolean;
}

/**
 * Builds the list in display order: profile if there is one, personal entries, administration if
 * permitted, and sign-out at the end. Entries without a title or link get them from the id when
 * rendered: "logout" becomes the text of menu.logout and the address /logout.
 */
function getEntries(): MenuEntry[] {
  const profile = getProfileEntry();
  // The lines below insert into this very array, so getPersonalEntries has to return a new one for
  // each call.
  const entries = getPersonalEntries();
  // The picture that opens the list has no text, so the profile entry needs one.
  if (profile) entries.unshift({ ...profile, title: toPlainText(we.i18n.get('menu.profile', [], '')) });
  if (we.authMgr.hasRight(AccessRight.ACCESS_ADMIN))
    entries.push({ id: 'admin', config: { icon: IconChar.key }, link: '/admin' });
  return [...entries, { id: 'logout', config: { icon: IconChar.logout } }];
}

export function UserMenuList({ setIsComponentVisible, menuOpen }: UserMenuListProps) {
  // Passed as a function, so React calls it only for the first render.
  const [entries, setEntries] = useState(getEntries);
  // The user's rights can change together with the menu.
  useEffect(() => {
    const update = () => setEntries(getEntries());
    we.authMgr.on('menuChanged', update);
    // Needs the same function object that was registered, hence the constant.
    return () => we.authMgr.off('menuChanged', update);
  }, []);

  const open = (event: MouseEvent<HTMLAnchorElement>) => {
    // Signing out takes a moment; the entry stays visible to show its progress.
    if (event.currentTarget.dataset.pageId !== 'logout') setIsComponentVisible(false);
    // Runs after closing, because the parent's callback moves the focus to the menu button. A
    // dialog opened here can then return the focus to a visible element.
    onMenuItemClick(event);
  };

  return (
    <ListStyled
      className={menuOpen ? 'menu-list open' : 'menu-list'}
      role="menu"
      aria-label={toPlainText(we.i18n.get('menu.title', [], ''))}
      onKeyDown={moveByKey}
    >
      {entries.map(({ id, title, link, marker, config }) => (
        <li key={id} role="none">
          <a
            role="menuitem"
            className={marker ? 'item with-marker' : 'item'}
            tabIndex={0}
            href={link || `/${id}`}
            data-menu-item-id={id}
            data-page-id={id}
            onClick={open}
          >
            <Icon char={config?.icon} />
            {title || toPlainText(we.i18n.get(`menu.${id}`, [], ''))}
          </a>
        </li>
      ))}
    </ListStyled>
  );
}

function moveByKey(event: KeyboardEvent<HTMLElement>) {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  // Keys other than the two arrows keep their effect; Escape, for example, goes on to the handler
  // of DesktopUserSettings.
  if (!step) return;
  // Otherwise the arrow keys would also scroll.
  event.preventDefault();
  // Read from the DOM at each key press, so the order matches the entries shown now.
  const links = [...event.currentTarget.querySelectorAll('a')];
  const focused = links.indexOf(document.activeElement as HTMLAnchorElement);
  // Wraps at both ends. With five links, ArrowDown on the last gives (4 + 1) % 5 = 0, the first;
  // ArrowUp on the first gives -1 % 5 = -1, which at() counts from the end, so the last.
  links.at((focused + step) % links.length)?.focus();
}

/**
 * The automatic left margin of the marker's dot pushes it to the right edge of its entry, whatever
 * the length of the text.
 */
const ListStyled = styled.ul`
  position: absolute;
  z-index: 1;
  top: calc(100% + 11px);
  right: 0;
  min-width: 232px;
  margin: 0;
  padding: 8px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow-raised);
  color: var(--text);
  list-style: none;

  .item {
    display: flex;
    gap: 12px;
    align-items: center;
    min-height: 40px;
    padding: 0 12px;
    border-radius: var(--radius-field);
    color: inherit;
    white-space: nowrap;
  }

  .mouse & .item:hover {
    background: var(--hover);
    text-decoration: none;
  }

  .item:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  .we-icon {
    color: var(--text-secondary);
    font-size: 20px;
  }

  .with-marker::after {
    width: 8px;
    height: 8px;
    margin-left: auto;
    border-radius: 4px;
    background: var(--branch-mark);
    content: '';
  }
`;
