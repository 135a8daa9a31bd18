/** Renders the children with a small round count next to them, unless it is 0. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';

/**
 * The comparison matters, because `amount && …` would render a 0 as text. A missing amount counts
 * as 0.
 */
export const BadgeNumber = ({ amount = 0, children }: { amount?: number; children?: ReactNode }) => (
  <>
    {children}
    {amount > 0 && <BadgeStyled className="badge notifications__unseen-count">{amount}</BadgeStyled>}
  </>
);

/**
 * The radius is half the height, which rounds the ends, and only a minimum width is set, so longer
 * numbers widen the badge. `FilterIconWrapper` selects this component to move it to the icon's
 * corner.
 */
export const BadgeStyled = styled.span`
  /* Outweighs the styles that the bell gives the same classes. */
  &&& {
    position: static;
    display: inline-block;
    flex: none;
    width: auto;
    min-width: 14px;
    height: 14px;
    margin: 0 0 0 6px;
    padding: 0 3px;
    border: none;
    border-radius: 7px;
    background: var(--branch);
    box-shadow: none;
    color: var(--branch-text);
    font: 700 10px / 14px var(--font);
    text-align: center;
  }
`;
