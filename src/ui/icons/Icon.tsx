/** An icon of the icon font, for the newer component screens. */
import type { ComponentType, HTMLAttributes, Ref } from 'react';
import { styled, type WebTarget } from 'styled-components';
import { classNames } from '../util/classNames';
import { IconChar, type IconName } from './IconChar';
import { injectIconFont } from './iconFont';

export const IconStyled = styled.span`
  font-family: 'trovane-icons';
`;

interface IconProps extends HTMLAttributes<HTMLElement> {
  /** The icon's character; used instead of `name` if both are set. */
  char?: string;
  name?: IconName;
  /** Read out by screen readers. Without it, the icon is decoration and hidden from them. */
  label?: string;
  ref?: Ref<HTMLElement>;
}

const renderWith =
  (element?: WebTarget) =>
  ({ char, name, label, className, children, ...rest }: IconProps) => {
    const glyph = char || (name && IconChar[name]);
    if (!glyph) return null;
    const role = label && !element ? 'img' : undefined;
    const accessibility = label ? { 'aria-label': label } : { 'aria-hidden': true };
    return (
      <IconStyled
        as={element}
        role={role}
        {...rest}
        {...accessibility}
        className={classNames('we-icon', className, name && `we-icon-${name}`)}
      >
        {glyph}
        {children}
      </IconStyled>
    );
  };

export const Icon = Object.assign(renderWith(), {
  displayName: 'Icon',
  /** Creates the same icon as another element or component, with the font's style. */
  withComponent: <P extends object>(element: WebTarget) =>
    renderWith(element) as ComponentType<IconProps & P>,
});

if (typeof window !== 'undefined' && typeof document !== 'undefined') injectIconFont(document);
