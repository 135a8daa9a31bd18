/** The container of the search field in a phone's side menu. */
import { styled } from 'styled-components';

export const SearchWrapper = styled.div.withConfig({ shouldForwardProp: name => name !== 'isLoggedIn' })<{
  isLoggedIn: boolean;
}>`
  padding: ${({ isLoggedIn }) => (isLoggedIn ? 4 : 16)}px 12px 12px;
`;
