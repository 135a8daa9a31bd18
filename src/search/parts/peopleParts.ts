/** The parts of a list of people. */
import { styled } from 'styled-components';

/** The initial letter above a group of people. */
export const Letter = styled.h2`
  padding: 4px 12px;
  border-radius: var(--radius-field);
  background: var(--ground);
  color: var(--text-secondary);
  font: var(--font-card-title);
`;

/** Contains the name as `h3` and the details as `p`. */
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

/** Contains one link with the picture and a `UserInfo`. The height is for a picture of 60 px. */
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
