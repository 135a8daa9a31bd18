/** The search row and the filter button, shared by the search results and the people directory. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { BadgeStyled } from './BadgeNumber';

export const SearchBar = styled.div`
  display: flex;
  align-items: center;
  gap: 8px;
`;

/** Lets a search field fill its row. */
export const SearchWrapper = styled.div`
  flex: 1;
  min-width: 0;
`;

/** The line with the number of shown results. */
export const ShowingBar = styled.div.withConfig({ shouldForwardProp: name => name !== 'isMobile' })<{
  isMobile?: boolean;
}>`
  display: flex;
  align-items: center;
  justify-content: ${({ isMobile }) => (isMobile ? 'space-between' : 'flex-end')};
  gap: 12px;
  color: var(--text-secondary);
  font: var(--font-meta);
`;

/** The button with the filter icon and its label; shaded while `aria-expanded` is true. */
export const FilterWrapper = styled.button.attrs({ type: 'button' })`
  display: inline-flex;
  flex: none;
  align-items: center;
  height: 44px;
  padding: 0 12px;
  border-radius: var(--radius-field);
  color: var(--text);
  cursor: pointer;

  &[aria-expanded='true'],
  .mouse &:hover {
    background: var(--hover);
  }
`;

export const FilterIconWrapper = styled.span`
  position: relative;
  display: inline-flex;

  && ${BadgeStyled}.badge.notifications__unseen-count {
    position: absolute;
    inset: auto -7px -7px auto;
  }
`;

export const FilterIcon = styled(Icon)`
  width: 20px;
  height: 20px;
  font-size: 16px;
  line-height: 20px;
  text-align: center;
`;

export const FilterText = styled.span`
  margin-left: 8px;
  font-size: 14px;
  font-weight: 600;
`;

/** A button that looks like a link, such as "Clear filters". */
export const TextButton = styled.button.attrs({ type: 'button' })`
  display: inline-flex;
  align-items: center;
  gap: 4px;
  min-height: 40px;
  color: var(--branch-dark);
  font-size: 14px;
  font-weight: 600;
  cursor: pointer;

  .mouse &:hover {
    text-decoration: underline;
  }

  .we-icon {
    font-weight: 400;
  }
`;
