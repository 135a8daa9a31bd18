/** What a list of people is made of. */
import { styled } from 'styled-components';

/** The initial above a group of people. */
export const Letter = styled.h2`
  padding: 4px 12px;
  border-radius: var(--radius-field);
  background: var(--ground);
  color: var(--text-secondary);
  font: var(--font-card-title);
`;

/** Holds the name as `h3` and the details as `p`. */
export const UserInfo = styled.div.withConfig({ shouldForwardProp: name => name !== 'withInfo' })<{
  withInfo?: boolean;
}>`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-width: 0;

  h3,
  p {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  h3 {
    color: var(--text);
    font: var(--font-card-title);
  }

  p {
    display: ${({ withInfo }) => (withInfo ? 'block' : 'none')};
    color: var(--text-tertiary);
    font: var(--font-text);
  }
`;

/** Holds one link with the picture and a `UserInfo`. With a 60 px picture rows are 90 px apart. */
export const UserItem = styled.li`
  height: 90px;
  padding: 15px 12px;
  list-style: none;

  > * {
    display: flex;
    align-items: center;
    gap: 16px;
    height: 100%;
  }

  .mouse & > a:hover {
    text-decoration: none;
  }

  .mouse & > a:hover ${UserInfo} > * {
    text-decoration: underline;
  }
`;
