/** The heading of a section in the tabs view. */
import { use } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { TextButton } from '../parts/filterParts';
import { SearchConstants } from '../SearchConstants';
import { SearchTabsContext } from '../tabs/SearchTabsContext';
import { Rule } from './FlyoutTitle';

/** The number of users that the first tab shows. */
export const MAX_SECTION_USERS = 4;

interface SectionHeaderProps {
  text: string;
  /**
   * The number of rows loaded so far, shown next to the total.
   */
  actualResultCount: number;
  totalResultCount: number;
}

/**
 * Sections are recognised by their translated title, so `text` must be exactly the translation
 * that is compared here. The button to the users tab appears from 5 users on, since 4 fit into the
 * section. Only the top results get a rule below the heading.
 */
export function SectionHeader({ text, actualResultCount, totalResultCount }: SectionHeaderProps) {
  const { setActiveTabIndex } = use(SearchTabsContext);
  return (
    <>
      <HeaderStyled>
        <h2>
          {text} <small>{we.i18n.get('pagination.showing', [actualResultCount, totalResultCount])}</small>
        </h2>
        {text === we.i18n.get('search.users-section') && totalResultCount > MAX_SECTION_USERS && (
          <AllUsersButton onClick={() => setActiveTabIndex(SearchConstants.USERS_TAB_INDEX)} />
        )}
      </HeaderStyled>
      {text === we.i18n.get('search.top-results') && <Rule />}
    </>
  );
}

export const AllUsersButton = ({ onClick }: { onClick: () => void }) => (
  <TextButton onClick={onClick}>
    {we.i18n.get('search.result.view-all-users-results')}
    <Icon name="rightArrow" />
  </TextButton>
);

/**
 * The heading grows to fill the row and so pushes the button to the far end. If both do not fit,
 * the button wraps onto a second line.
 */
const HeaderStyled = styled.div`
  display: flex;
  flex-wrap: wrap;
  align-items: baseline;
  column-gap: 16px;
  min-height: 56px;
  padding-bottom: 3px;

  h2 {
    flex: 1 1 auto;
    padding-top: 20px;
    font: var(--font-card-title);
  }

  small {
    margin-left: 4px;
    color: var(--text-tertiary);
    font: var(--font-meta);
  }
`;
