/** Links to the folder's own page if the drop-down cannot show all its entries. */
import { styled } from 'styled-components';
import { desktopNavTheme } from '../../menus/desktopNavTheme';
import type { MenuItem } from '../../menus/MenuItem';
import { getMenuItemLinkProps } from '../../menus/menuItemUtil';
import type { NavigationItemProps } from '../../menus/NavigationItem';

/**
 * Takes the link's attributes from the folder and sets `onClick` after them, so that the caller's
 * handler takes precedence.
 */
export const ShowAllLink = ({
  folder,
  onClick,
}: {
  folder: MenuItem;
  onClick: NavigationItemProps['onClick'];
}) => (
  <PlaceStyled className="more-detail">
    <LinkStyled {...getMenuItemLinkProps(folder).attrs} onClick={onClick}>
      {we.i18n.get('menu.showall')}
    </LinkStyled>
  </PlaceStyled>
);

/**
 * Positioned relative to the flyout or the drop-down that contains it. The class "more-detail"
 * lets a mirrored drop-down move it to the left.
 */
const PlaceStyled = styled.span`
  position: absolute;
  right: 16px;
  bottom: 12px;
  font-size: ${desktopNavTheme.detailFontSize};
`;

const LinkStyled = styled.a`
  color: ${desktopNavTheme.darkGray};
`;
