/** A button without background that consists of an icon. */
import type { ButtonHTMLAttributes, ComponentProps } from 'react';
import { styled } from 'styled-components';
import { Icon } from '../../icons/Icon';

/**
 * The hover style needs an ancestor with the class `mouse`; elsewhere a hovered button looks
 * unchanged.
 */
export const IconButtonStyled = styled.button`
  display: inline-flex;
  align-items: center;
  justify-content: center;
  width: 40px;
  height: 40px;
  margin: 0;
  padding: 0;
  border: none;
  border-radius: 50%;
  background: none;
  color: inherit;
  font-size: 22px;
  line-height: 1;
  cursor: pointer;

  .mouse &:hover {
    border: none;
    background: none;
    opacity: 0.6;
  }

  &:disabled {
    opacity: 0.4;
    cursor: not-allowed;
  }
`;

export const IconButtonContainer =
  Icon.withComponent<ButtonHTMLAttributes<HTMLButtonElement>>(IconButtonStyled);

/**
 * Derived from the container, so that the accepted props follow any change to it.
 */
export type IconButtonProps = ComponentProps<typeof IconButtonContainer>;

/**
 * Without this type, a button in a form would submit it. The props come afterwards, so a caller
 * can still pass `submit`.
 */
export const IconButton = (props: IconButtonProps) => <IconButtonContainer type="button" {...props} />;
