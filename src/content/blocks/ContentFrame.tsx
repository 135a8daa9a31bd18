/** A frame of fixed height for plugins and external pages. */
import type { ComponentProps } from 'react';
import { styled } from 'styled-components';

interface ContentFrameProps extends ComponentProps<'iframe'> {
  title: string;
  height: number;
  isInteractive: boolean;
  isScrollable: boolean;
}

/** The stored height may be invalid. */
export const toFrameHeight = (height: number | undefined, fallback: number) =>
  height && height > 0 ? height : fallback;

/**
 * The other props are spread first, so width, scrolling and style cannot be overridden by a
 * caller. A frame that is not interactive ignores the pointer and never shows scroll bars, even if
 * it is marked as scrollable.
 */
export const ContentFrame = ({ height, isInteractive, isScrollable, ...props }: ContentFrameProps) => (
  <Frame
    {...props}
    width="100%"
    scrolling={isInteractive && isScrollable ? 'auto' : 'no'}
    style={{ height, pointerEvents: isInteractive ? undefined : 'none' }}
  />
);

/**
 * The doubled ampersand raises the specificity, so these rules win over selectors with a single
 * class.
 */
const Frame = styled.iframe`
  && {
    display: block;
    width: 100%;
    margin: 0;
    border: 0;
    border-radius: var(--radius-field);
  }
`;
