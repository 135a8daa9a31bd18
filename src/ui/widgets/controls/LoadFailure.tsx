/** Shown instead of a part that could not be loaded, with a button to retry. */
import { styled } from 'styled-components';
import { Button } from './Button';

interface LoadFailureProps {
  /** The reason, if no other message gives it. */
  message?: string;
  onRetry: () => void;
}

export const LoadFailure = ({ message = we.i18n.get('error.load-failure'), onRetry }: LoadFailureProps) => (
  <FailureStyled>
    <p>{message}</p>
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
