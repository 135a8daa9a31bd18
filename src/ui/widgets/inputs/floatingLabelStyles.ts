/** The look of the text field with a floating label. */
import { css, styled } from 'styled-components';
import { App } from '~/foundation/app/App';

/**
 * Styles the wrapper, the box with input and label, and the description below it. The label's
 * position depends on classes of the box: normally it sits small above the text, and with "empty"
 * it is transparent and lowered to the middle, from where it moves up once there is text. `Label`
 * has to be defined before `withIcon` and `Group`, which use it as a selector.
 */
const PADDING = 14;
const ICON_SPACE = 44;

/** Browsers animate the label more smoothly on its own layer; the phones' web views do not need it. */
const ownLayer = () => (App.isIOS || App.isNative ? '' : 'translateZ(0)');

export const Wrapper = styled.div`
  &.hidden {
    display: none;
  }
`;

/** Inside the field, above its text: on the border, the label would need the colour of what is behind the field. */
export const Label = styled.span`
  position: absolute;
  z-index: 2;
  top: 7px;
  left: ${PADDING}px;
  overflow: hidden;
  max-width: calc(100% - ${2 * PADDING}px);
  color: var(--text-tertiary);
  font-size: 12px;
  line-height: 16px;
  text-overflow: ellipsis;
  white-space: nowrap;
  pointer-events: none;
  transform: ${() => ownLayer() || 'none'};
  transition:
    transform 0.15s ease-out,
    font-size 0.15s ease-out,
    opacity 0.15s ease-out;
`;

/**
 * The input's text and the label both start at 44px, after the icon. The label keeps 14px free on
 * the right, hence a maximum of the full width less 58px.
 */
const withIcon = css`
  .floating-icon {
    position: absolute;
    left: 0;
    width: ${ICON_SPACE}px;
    color: var(--text-tertiary);
    font-size: 20px;
    text-align: center;
  }

  input {
    padding-left: ${ICON_SPACE}px;
  }

  ${Label} {
    left: ${ICON_SPACE}px;
    max-width: calc(100% - ${ICON_SPACE + PADDING}px);
  }
`;

/**
 * The 18px of padding above the text leave room for the label, which starts at 7px. In an empty
 * field the padding goes, which centres the placeholder, and the label drops behind the input.
 */
export const Group = styled.div`
  position: relative;
  display: flex;
  align-items: center;
  height: 52px;
  margin: 15px auto;
  border: 1px solid var(--border);
  border-radius: var(--radius-field);
  background: var(--card);
  transform: ${() => ownLayer() || 'none'};
  transition: border-color 150ms ease-out;

  &:focus-within {
    border-color: var(--branch-mark);
    box-shadow: 0 0 0 3px var(--branch-tint);
  }

  input {
    position: relative;
    z-index: 1;
    width: 100%;
    height: 100%;
    padding: 18px ${PADDING}px 2px ${PADDING}px;
    border: none;
    border-radius: inherit;
    background: none;
    font-size: 15px;
  }

  input:focus {
    outline: none;
    box-shadow: none;
  }

  &.with-icon {
    ${withIcon}
  }

  &.with-reveal-icon input {
    padding-right: 48px;
  }

  .reveal-icon {
    position: absolute;
    z-index: 2;
    right: 4px;
    width: 40px;
    height: 40px;
    border-radius: 50%;
    color: var(--text-tertiary);
    font-size: 20px;
  }

  &.empty input {
    padding-top: 0;
    padding-bottom: 0;
  }

  &.empty ${Label} {
    z-index: 0;
    font-size: 15px;
    opacity: 0;
    transform: translateY(11px) ${ownLayer};
  }

  &.disabled {
    background: var(--ground);
    color: var(--text-tertiary);
  }
`;

/**
 * The negative margin takes back part of the 15px below the box, which leaves a gap of 6px.
 */
export const Description = styled.p`
  margin: -9px ${PADDING}px 20px;
  color: var(--text-tertiary);
  font: var(--font-meta);
`;
