/** The branch's quick links in the desktop header: icons with unread badges. */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { styled } from 'styled-components';
import type { MenuItem } from '../../menus/MenuItem';
import { getMenuItemLinkProps, getUnreadBadge, onMenuItemClick } from '../../menus/menuItemUtil';
import { NavigationItem } from '../../menus/NavigationItem';
import { QuickLinksManager } from './QuickLinksManager';
import { LINK_WIDTH, QuickLinksPlaceholder } from './QuickLinksPlaceholder';

/**
 * Shows the links held by QuickLinksManager and renders again on its quicklinksChanged event. The
 * component starts the first load if there are no links yet; the manager itself reloads them on
 * menu changes. This function stands outside the component because React subscribes anew whenever
 * it is given a different one.
 */
function watch(onChange: () => void) {
  QuickLinksManager.on('quicklinksChanged', onChange);
  return () => QuickLinksManager.off('quicklinksChanged', onChange);
}

export function QuickLinks() {
  // The snapshot has to be the same array until a load replaces it; a new copy on each call would
  // make React render endlessly.
  const links = useSyncExternalStore(watch, () => QuickLinksManager.getQuicklinks());
  const [hasFailed, setHasFailed] = useState(false);
  useEffect(() => {
    if (!QuickLinksManager.getQuicklinks())
      QuickLinksManager.fetchQuicklinks().catch(() => setHasFailed(true));
  }, []);
  // Links are tested first, so a later successful reload shows them even after a failure. An empty
  // array counts as loaded and gets past this line.
  if (!links) return hasFailed ? null : <QuickLinksPlaceholder />;
  return (
    <ListStyled className="quick-links">
      {links.map(link => (
        <li key={link.id} title={link.title}>
          <QuickLink link={link} />
        </li>
      ))}
    </ListStyled>
  );
}

const QuickLink = ({ link }: { link: MenuItem }) => (
  <NavigationItem
    item={link}
    leftIcon={link.icon}
    leftIconSize={20}
    renderLabel={false}
    maxWidth={LINK_WIDTH}
    unreadMarker={getUnreadBadge(link, link.title, getMenuItemLinkProps(link))}
    onClick={onMenuItemClick}
  />
);

/**
 * Five links need 5 * 42 = 210 px; with less space the list shrinks, down to one link, and scrolls
 * sideways. Without the :empty rule, the minimum width would keep 42 px free for no links.
 */
const ListStyled = styled.ul`
  display: flex;
  flex: 0 1 auto;
  align-items: center;
  min-width: ${LINK_WIDTH}px;
  height: 100%;
  margin: 0;
  padding: 0;
  overflow: auto hidden;
  list-style: none;
  scrollbar-width: none;

  &:empty {
    display: none;
  }

  li {
    flex: none;
    width: ${LINK_WIDTH}px;
  }

  li > a {
    display: flex;
    align-items: center;
    justify-content: center;
    height: 40px;
    padding: 0;
    overflow: visible;
    color: inherit;
  }

  a:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  .mouse & a:hover {
    opacity: 0.8;
    text-decoration: none;
  }
`;
