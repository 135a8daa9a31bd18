/** The "previous" and "next" links of a mega menu with more entries than fit. */
import type { MouseEventHandler } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { desktopNavTheme } from '../../menus/desktopNavTheme';

/**
 * Draws two icon links over the right end of the bar. It holds no state: what a click does is left
 * entirely to the two handlers. The links contain nothing but an icon, so their names come from
 * the labels.
 */
interface MegaMenuNavigationProps {
  prevBtnHandler: MouseEventHandler;
  nextBtnHandler: MouseEventHandler;
}

export const MegaMenuNavigation = ({ prevBtnHandler, nextBtnHandler }: MegaMenuNavigationProps) => (
  <NavigationStyled>
    <LinkStyled aria-label={we.i18n.get('menu.previous')} onClick={prevBtnHandler}>
      <Icon name="leftArrow" />
    </LinkStyled>
    <LinkStyled aria-label={we.i18n.get('menu.next')} onClick={nextBtnHandler}>
      <Icon name="rightArrow" />
    </LinkStyled>
  </NavigationStyled>
);

/**
 * The gradient is wider than the links, 125px against 40px, and lets clicks through to the entry
 * beneath it.
 */
const NavigationStyled = styled.div`
  position: absolute;
  top: 0;
  right: 5px;
  display: flex;
  align-items: center;
  justify-content: space-between;
  width: 40px;
  height: 100%;

  /* Fades out the entry beneath the links. */
  &::before {
    position: absolute;
    top: 0;
    right: -5px;
    width: 125px;
    height: 100%;
    background: linear-gradient(to right, transparent, ${desktopNavTheme.white} 64%);
    content: '';
    pointer-events: none;
  }
`;

/**
 * The `href` makes the links focusable by keyboard. Without `position: relative` the gradient
 * would be painted over them.
 */
const LinkStyled = styled.a.attrs({ href: '#' })`
  position: relative;
  width: 17px;
  color: ${desktopNavTheme.darkGray};
  font-size: 18px;
`;
