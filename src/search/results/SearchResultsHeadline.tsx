/** The headline with the number of results for a term. */
import { styled } from 'styled-components';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';

const capitalizeFirst = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

export const getResultsSummary = (total: number) =>
  we.i18n.get(total === 1 ? 'searchResult.headline.single' : 'searchResult.headline', [total]);

export const SearchResultsHeadline = ({ total = 0, term = '' }: { total?: number; term?: string }) => (
  <HeaderTextStyled $gap={FlagMgr.has(FeatureFlag.SEARCH_RESULTS_TABS_VIEW) ? 25 : 35}>
    {getResultsSummary(total)} <strong>{capitalizeFirst(term)}</strong>
  </HeaderTextStyled>
);

const HeaderTextStyled = styled.p<{ $gap: number }>`
  margin-bottom: ${({ $gap }) => $gap}px;
  font: 300 22px / 29px var(--font);
  overflow-wrap: anywhere;

  strong {
    font-weight: 650;
  }
`;
