/** An entry of the mega menu or the quick links: a link with icon or logo, title and unread badge. */
import type { MouseEvent, ReactElement } from 'react';
import { styled } from 'styled-components';
import { Icon, IconStyled } from '~/ui/icons/Icon';
import { classNames } from '~/ui/util/classNames';
import { desktopNavTheme, hasHiddenIcons } from './desktopNavTheme';
import type { MenuItem } from './MenuItem';
import { getMenuItemClassNames, getMenuItemLinkProps, getUnreadBadge } from './menuItemUtil';
import './menuItemIcon.css';

interface BadgeSpacing {
  top?: number;
  right?: number;
  bottom?: number;
  left?: number;
}

export interface BadgedIconProps {
  item: MenuItem;
  icon?: string;
  iconSize?: number;
  badgeSpacing?: BadgeSpacing;
  unreadMarker?: ReactElement | null;
  inMegaMenu?: boolean;
}

export interface NavigationItemProps extends Pick<BadgedIconProps, 'item' | 'badgeSpacing' | 'inMegaMenu'> {
  leftIcon?: string;
  leftIconSize?: number;
  textSpacing?: { left?: number };
  /** Maximum width of the title in pixels. */
  maxWidth?: number;
  renderLabel?: boolean;
  /** Replaces the entry's own badge. */
  unreadMarker?: ReactElement | null;
  rightIcon?: string;
  onClick?: (event: MouseEvent<HTMLAnchorElement>) => void;
  clickable?: boolean;
}

function BadgedIcon(props: BadgedIconProps) {
  const { item, icon, iconSize = 16, badgeSpacing, unreadMarker, inMegaMenu } = props;
  const isHidden = hasHiddenIcons && !!inMegaMenu;
  const badge = unreadMarker ?? getUnreadBadge(item, item.title, getMenuItemLinkProps(item));
  const logo = item.getLogo(true);
  const logoURL = (logo?.icon ?? logo?.original)?.url;
  return (
    <BadgedIconStyled
      className={classNames(!!badge && 'has-unread-marker', isHidden && 'hidden-icon') || undefined}
      $spacing={badgeSpacing}
    >
      {!isHidden &&
        (logoURL ? (
          <LogoStyled>
            <img src={logoURL} alt="" />
          </LogoStyled>
        ) : (
          <IconStyled
            className="we-icon menu-item-icon"
            aria-hidden
            data-icon={icon}
            style={{ fontSize: iconSize }}
          />
        ))}
      {badge}
    </BadgedIconStyled>
  );
}

export function NavigationItem(props: NavigationItemProps) {
  const { item, leftIcon = item.icon, leftIconSize, badgeSpacing, textSpacing, maxWidth } = props;
  const { renderLabel = true, unreadMarker, rightIcon, onClick, clickable = true, inMegaMenu } = props;
  const linkProps = getMenuItemLinkProps(item);
  const hasBadge = !!getUnreadBadge(item, item.title, linkProps) || !!unreadMarker;
  const isIconHidden = hasHiddenIcons && !!inMegaMenu;
  return (
    <LinkStyled
      {...linkProps.attrs}
      aria-label={linkProps.attrs['aria-label'] || (renderLabel ? undefined : item.title)}
      className={getMenuItemClassNames(item, false, linkProps, !!unreadMarker)}
      onClick={event => clickable && onClick?.(event)}
      $isClickable={clickable}
    >
      <BadgedIcon
        item={item}
        icon={leftIcon}
        iconSize={leftIconSize}
        badgeSpacing={badgeSpacing}
        unreadMarker={unreadMarker}
        inMegaMenu={inMegaMenu}
      />
      {renderLabel && (
        <TextStyled
          className="text-wrapper"
          style={{ left: textSpacing?.left }}
          $gap={isIconHidden ? (hasBadge ? 20 : 0) : 8}
          $maxWidth={maxWidth}
        >
          <span className="item-widthholder" aria-hidden>
            {item.title}
          </span>
          <span className="item-text">{item.title}</span>
        </TextStyled>
      )}
      {rightIcon && <RightIconStyled char={rightIcon} />}
    </LinkStyled>
  );
}
NavigationItem.BadgedIcon = BadgedIcon;

const LinkStyled = styled.a<{ $isClickable: boolean }>`
  display: block;
  width: 100%;
  max-width: 200px;
  height: 100%;
  padding: 19px 12px 18px;
  overflow: hidden;
  font-size: ${desktopNavTheme.navFontSize};
  text-align: left;
  text-decoration: none;
  text-overflow: ellipsis;
  white-space: nowrap;
  ${({ $isClickable }) => !$isClickable && 'pointer-events: none; cursor: default;'}
`;

/** An invisible bold copy of the title reserves the width that the entry has when selected. */
const TextStyled = styled.span<{ $gap: number; $maxWidth?: number }>`
  display: inline-block;
  position: relative;
  height: 20px;
  margin-left: ${({ $gap }) => $gap}px;
  line-height: 20px;
  vertical-align: middle;

  .item-widthholder {
    font-weight: ${desktopNavTheme.weightSemiBold};
    vertical-align: top;
    visibility: hidden;
  }

  .item-text {
    position: absolute;
    top: 0;
    left: 0;
    height: 20px;
  }

  ${({ $maxWidth }) =>
    $maxWidth &&
    `
    .item-widthholder, .item-text {
      display: inline-block;
      max-width: ${$maxWidth}px;
      overflow: hidden;
      text-overflow: ellipsis;
    }
  `}
`;

const RightIconStyled = styled(Icon)`
  padding-left: ${desktopNavTheme.padding(0.33)};
  font-size: 8px;
`;

const LogoStyled = styled.span`
  display: inline-block;
  min-width: 16px;
  text-align: center;

  img {
    max-width: 20px;
    max-height: 18px;
    vertical-align: middle;
  }
`;

/** An offset of 0 uses the default. */
const offsets = ({ top, right, bottom, left }: BadgeSpacing = {}) => `
  top: ${top || -9}px;
  left: ${left || 16}px;
  ${right ? `right: ${right}px;` : ''}
  ${bottom ? `bottom: ${bottom}px;` : ''}
`;

const BadgedIconStyled = styled.span<{ $spacing?: BadgeSpacing }>`
  display: inline-flex;
  align-items: center;
  position: relative;
  height: 20px;
  vertical-align: middle;

  .unread-count {
    position: absolute;
    z-index: 1;
    ${({ $spacing }) => offsets($spacing)}
    min-width: 16px;
    height: 16px;
    padding: 0 2px;
    font-size: 9px;
    line-height: 16px;
    /* Keeps the badge off the title's first letter. A wide one grows to the left. */
    transform: translate(calc(12px - 100%), -2px);
  }

  &.has-unread-marker.hidden-icon .unread-count {
    top: -9px;
    left: 0;
  }

  .app-header & {
    max-height: 18px;

    .unread-count {
      min-width: 18px;
      height: 18px;
      color: ${desktopNavTheme.white};
      font-size: 11px;
      font-weight: ${desktopNavTheme.weightSemiBold};
      transform: translate(calc(14px - 100%), -2px);
    }
  }
`;
