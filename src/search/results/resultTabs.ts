/** The look of the tab strip above search results. */
import { css } from 'styled-components';
import { StyledTab, StyledTabs } from '~/ui/widgets/controls/TabStrip';

/**
 * Takes effect only inside a styled component that includes it, for the tab strip within. The
 * doubled `&&` makes the active colour outweigh the plain tab rule. The 3px bar is positioned
 * against its tab, hence `position: relative` there.
 */
export const resultTabs = css`
  ${StyledTabs} {
    padding: 0 10px;
    box-shadow: inset 0 -1px var(--hairline);
    scrollbar-width: none;
  }

  ${StyledTab} {
    position: relative;
    height: 48px;
    border: none;
    background: none;
    color: var(--text-secondary);
    white-space: nowrap;
  }

  && ${StyledTab}.active {
    color: var(--branch-dark);
    font-weight: 650;
  }

  ${StyledTab}.active::after {
    position: absolute;
    inset: auto 10px 0;
    height: 3px;
    border-radius: 2px;
    background: var(--branch-dark);
    content: '';
  }
`;
