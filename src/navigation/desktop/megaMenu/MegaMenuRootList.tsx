/** The top-level entries of the mega menu. */
import { useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { onMenuItemClick } from '../../menus/menuItemUtil';
import { MegaMenuFolderItem } from './MegaMenuFolderItem';
import { MegaMenuItem } from './MegaMenuItem';
import { useRootMenuItems } from './menuLists';

/**
 * Renders each top-level entry as a folder or a plain link, depending on `hasChildren`. It holds
 * the state that concerns the entries together: the selected id, which follows navigation, and
 * whether a folder is hovered.
 */
export function MegaMenuRootList({ initialActiveMenuItemId = '' }: { initialActiveMenuItemId?: string }) {
  const [activeId, setActiveId] = useState(initialActiveMenuItemId);
  const [isFolderHovered, setIsFolderHovered] = useState(false);
  const items = useRootMenuItems();

  // The return value of `on` serves as the effect's cleanup. A page without a menu item replaces
  // the previous selection as well.
  useEffect(() => NavigationMgr.on('onNavigate', ({ page }) => setActiveId(page?.menuItemID ?? '')), []);

  if (!items) return <Loader asRelative />;
  return (
    <ListStyled className={isFolderHovered ? 'root-list folder-hovered' : 'root-list'}>
      {items.map(item => {
        const props = { item, selected: item.id === activeId, onClick: onMenuItemClick };
        return item.hasChildren ? (
          <MegaMenuFolderItem key={item.id} {...props} onHover={setIsFolderHovered} />
        ) : (
          <MegaMenuItem key={item.id} {...props} />
        );
      })}
    </ListStyled>
  );
}

/**
 * The class follows hovering with a delay, so `:hover` is also required to end the dimming as soon
 * as the pointer leaves.
 */
const ListStyled = styled.ul`
  display: flex;
  height: 55px;
  margin: 0;
  padding: 0;
  list-style: none;

  &.folder-hovered:hover > li:not(:hover) {
    opacity: 0.5;
  }
`;
