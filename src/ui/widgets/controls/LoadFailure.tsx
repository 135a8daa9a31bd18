/** Shown instead of a part that could not be loaded, with a button to retry. */
import { styled } from 'styled-components';
import { Button } from './Button';

export const LoadFailure = ({ onRetry }: { onRetry: () => void }) => (
  <FailureStyled>
    <p>{we.i18n.get('error.req-abort-bad-connection')}</p>
    <Button text={we.i18n.get('error.page.button')} onClick={onRetry} />
  </FailureStyled>
);

const FailureStyled = styled.div`
  display: grid;
  justify-items: center;
  gap: 16px;
  padding: 32px 20px;
  color: var(--text-secondary);
  text-align: center;

  p {
    margin: 0;
  }
`;
