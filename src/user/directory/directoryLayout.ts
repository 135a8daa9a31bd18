/** Layout of the newer directories: the page column, and the card with the search field. */
import { styled } from 'styled-components';

export const Column = styled.div`
  max-width: calc(var(--reading-width) + 32px);
  margin: 0 auto;
  padding: 16px 16px 32px;

  .compact & {
    min-height: 100%;
    padding: 0;
    background: var(--card);
  }
`;

export const SearchCard = styled.div`
  padding: 16px 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);

  & + .people-list {
    margin-top: 12px;
  }

  .compact & {
    padding: 12px 16px 0;
    box-shadow: none;
  }
`;
