/** The link of an entry in the mega menu's drop-downs. */
import { styled } from 'styled-components';
import { IconChar } from '~/ui/icons/IconChar';
import {
  desktopNavTheme,
  hasHiddenIcons,
  NAV_ARROW_WIDTH,
  NAV_ICON_WIDTH,
  NAV_TEXT_GAP,
  NAV_UNREAD_WIDTH,
  navCentering,
} from '../../menus/desktopNavTheme';
import type { MenuItem } from '../../menus/MenuItem';
import { isLeafMenuItem } from '../../menus/menuItemUtil';
import { NavigationItem, type NavigationItemProps } from '../../menus/NavigationItem';

/**
 * Adapts the shared NavigationItem to the rows of drop-downs and flyouts. Folders get an arrow at
 * the far edge, and entries of a news folder get a bullet in place of an icon. The styles reserve
 * room for both, so that a long title is cut off with an ellipsis before it reaches the arrow.
 */
interface DropdownItemLinkProps {
  item: MenuItem;
  onClick: NavigationItemProps['onClick'];
  /** The folder contains news channels, which have no icons. */
  newsChannel: boolean;
}

/**
 * If `newsChannel` is false, the spread adds no props at all, so NavigationItem does not receive
 * an undefined `leftIcon`.
 */
export const DropdownItemLink = ({ item, onClick, newsChannel }: DropdownItemLinkProps) => (
  <LinkPlaceStyled>
    <NavigationItem
      item={item}
      inMegaMenu
      onClick={onClick}
      rightIcon={isLeafMenuItem(item) ? undefined : IconChar.rightArrow}
      {...(newsChannel && { leftIcon: '•', leftIconSize: 20, badgeSpacing: { top: 2, left: -3 } })}
    />
  </LinkPlaceStyled>
);

/**
 * The arrow is positioned absolutely and takes no room in the row, so its width has to be
 * subtracted from the text explicitly.
 */
const reserved = NAV_ICON_WIDTH + NAV_ARROW_WIDTH + NAV_TEXT_GAP;

/**
 * In a mirrored drop-down the arrow moves to the left and is flipped. Centring and flipping share
 * one `transform`, because a second declaration would replace the first.
 */
const LinkPlaceStyled = styled.div`
  height: 100%;

  a {
    display: flex;
    align-items: center;
    max-width: none;
    padding: 14px 13px 15px 9px;
    color: ${desktopNavTheme.darkGray};
  }

  .mouse & a:hover {
    color: ${({ theme }) => theme.bgColorDarkened2};
    text-decoration: none;
  }

  a:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  .text-wrapper {
    width: calc(100% - ${reserved}px);
    padding-right: 8px;
  }

  .has-unread-marker.hidden-icon + .text-wrapper {
    width: calc(100% - ${reserved + NAV_UNREAD_WIDTH}px);
  }

  .text-wrapper > span {
    max-width: 100%;
    overflow: hidden;
    font-weight: ${desktopNavTheme.weightNormal};
    text-overflow: ellipsis;
  }

  a > .we-icon {
    position: absolute;
    right: 10px;
    padding: 0;
    ${navCentering.y}
  }

  .mirrored & a {
    padding: 14px 0 15px ${hasHiddenIcons ? 28 : 33}px;
  }

  .mirrored & a > .we-icon {
    right: auto;
    left: 10px;
    transform: translateY(-50%) scaleX(-1);
  }
`;
