/** A loading indicator that fills its container. */
import { styled } from 'styled-components';
import { Loader } from './Loader';

interface LoadingIndicatorProps {
  className?: string;
  color?: string;
}

/**
 * Spinner's style sheet stretches the ring to its container for this class.
 */
const fluid = { cssClass: 'fluid' };

export const LoadingIndicator = ({ className, color }: LoadingIndicatorProps) => (
  <LoadingIndicatorStyled className={className} asRelative options={fluid} spinOptions={{ color }} />
);

/**
 * Uses the same selector as Loader, whose 24px padding would otherwise win by specificity.
 */
const LoadingIndicatorStyled = styled(Loader)`
  &.relative {
    width: 100%;
    height: 100%;
    padding: 0;
  }
`;

export default LoadingIndicator;
