/** A mega menu entry that is a plain link. */
import { styled } from 'styled-components';
import { desktopNavTheme } from '../../menus/desktopNavTheme';
import type { MenuItem } from '../../menus/MenuItem';
import { NavigationItem, type NavigationItemProps } from '../../menus/NavigationItem';

/**
 * Renders a top-level entry without a drop-down and provides the props and the list element that
 * MegaMenuFolderItem builds on. Selection is expressed twice: as a class for the styles and as
 * `aria-current` for assistive technology. The colour is set on the list element and inherited by
 * the link, so the selected state changes it in one place.
 */
export interface MegaMenuItemProps {
  item: MenuItem;
  /** Whether the current page belongs to this entry. */
  selected: boolean;
  onClick: NavigationItemProps['onClick'];
}

export const MegaMenuItem = ({ item, selected, onClick }: MegaMenuItemProps) => (
  <RootEntryStyled
    data-id={item.id}
    className={selected ? 'selected' : undefined}
    aria-current={selected ? 'page' : undefined}
  >
    <NavigationItem item={item} maxWidth={140} inMegaMenu onClick={onClick} />
  </RootEntryStyled>
);

/**
 * MegaMenuFolderItem extends this while its module loads, so this module must not import that one.
 * The child selectors spare the links in a folder's drop-down, which is nested in the same
 * element. The selected stripe is repeated for hovering, or the grey hover stripe would replace
 * it.
 */
export const RootEntryStyled = styled.li`
  position: relative;
  flex: none;
  height: 55px;
  color: ${desktopNavTheme.darkGray};
  transition: ${desktopNavTheme.transition('opacity', '.15s')};

  > a {
    display: flex;
    align-items: center;
    padding-block: 0;
    color: inherit;
  }

  /* As wide as an icon even before font and logos are loaded, because the bar is measured immediately. */
  > a > :first-child > :first-child:not(.unread-count) {
    width: 21px;
    text-align: center;
  }

  > a:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  &::after {
    position: absolute;
    right: 0;
    bottom: 0;
    left: 0;
    height: 4px;
    content: '';
    pointer-events: none;
  }

  .mouse &:hover {
    background: ${desktopNavTheme.lighterGray};
  }

  .mouse & > a:hover {
    text-decoration: none;
  }

  .mouse &:hover::after {
    background: ${desktopNavTheme.lightGray};
  }

  &.selected {
    color: ${({ theme }) => theme.bgColorDarkened2};
  }

  &.selected::after,
  .mouse &.selected:hover::after {
    background: ${({ theme }) => theme.bgColorDarkened2};
  }

  &.selected > a .item-text {
    font-weight: ${desktopNavTheme.weightSemiBold};
  }
`;
