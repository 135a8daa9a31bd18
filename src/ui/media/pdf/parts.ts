/** The look of the PDF viewer: the pages on a black background, between a toolbar and the file's name. */
import { flexCenter } from '../../theme/StyleHelpers';
import { stylePart } from '../styledParts';

/**
 * Builds the PDF viewer's `div`s, with class names made from their part names: `TopBar` gets one
 * ending in `pdf-viewer__top-bar`. `Wrapper` is a column as high as the viewport, in which the two
 * bars keep their 44 pixels and `DocumentWrapper` takes the rest.
 */
const part = (name: string) => stylePart('pdf-viewer', name);

/* Sized by the viewport, since the page behind it is fixed and shifted. */
export const Wrapper = part('Wrapper')`
  position: fixed;
  z-index: 1000000;
  top: 0;
  left: 0;
  display: flex;
  flex-direction: column;
  align-items: center;
  width: 100vw;
  height: 100vh;
  height: 100dvh;
  overflow: auto;
  overscroll-behavior: contain;
  outline: none;
  background: #000;
  color: #fff;

  :focus-visible {
    outline: 2px solid #fff;
    outline-offset: -4px;
    box-shadow: none;
  }
`;

export const TopBar = part('TopBar')`
  display: flex;
  flex: none;
  justify-content: flex-end;
  width: 100%;
  height: 44px;
`;

/**
 * The automatic margin takes up the free width of `TopBar`, so these stay at the left while the
 * controls after them stay at the right.
 */
export const ZoomButtons = part('ZoomButtons')`
  display: flex;
  margin-right: auto;
`;

/**
 * A `div` has no disabled state of its own: `aria-disabled` changes the cursor here, but clicks
 * still arrive.
 */
export const ControlButtonWrapper = part('ControlButtonWrapper')`
  ${flexCenter}
  width: 44px;
  height: 44px;
  padding: 0;
  border: 0;
  background: none;
  cursor: pointer;

  &[aria-disabled='true'] {
    cursor: default;
  }
`;

/**
 * Pages higher than the space between the bars scroll in here, so the bars stay in view.
 */
export const DocumentWrapper = part('DocumentWrapper')`
  flex: 1;
  width: 100%;
  min-height: 0;
  overflow: auto;
  overscroll-behavior: contain;
`;

export const Document = part('Document')`
  position: relative;
  width: fit-content;
  max-width: 100%;
  margin: 0 auto;
`;

/**
 * The canvas is stretched to this box, so its pixel count sets the sharpness and not the displayed
 * size.
 */
export const PageWrapper = part('PageWrapper')`
  max-width: 100%;
  background: #fff;

  canvas {
    display: block;
    width: 100%;
  }
`;

/* Only for screen readers. */
export const PageText = part('PageText')`
  position: absolute;
  overflow: hidden;
  width: 1px;
  height: 1px;
  clip-path: inset(50%);
`;

export const PageSeparator = part('PageSeparator')`
  height: 10px;
  background: #000;
`;

export const BottomBar = part('BottomBar')`
  ${flexCenter}
  flex: none;
  width: 100%;
  height: 44px;
`;

export const DocumentNameLabel = part('DocumentNameLabel')`
  color: #cbd3dd;
`;

export const ErrorWrapper = part('ErrorWrapper')`
  ${flexCenter}
  width: 100%;
  height: 100%;
  color: #fff;
`;

export const LoadingWrapper = part('LoadingWrapper')`
  ${flexCenter}
  width: 100%;
  height: 100%;
  color: #fff;
`;
