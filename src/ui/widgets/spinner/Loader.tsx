/** A spinner for something that is still loading. */
import { useLayoutEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { classNames } from '../../util/classNames';
import { Spinner, type SpinnerOptions, type SpinOptions } from './Spinner';

interface LoaderProps {
  className?: string;
  /** Positions it in the page's flow, not above it. */
  asRelative?: boolean;
  options?: Partial<SpinnerOptions>;
  spinOptions?: SpinOptions;
}

export function Loader({ className, asRelative, options, spinOptions }: LoaderProps) {
  const container = useRef<HTMLDivElement>(null);
  // Keeps the values of the first render. Later changes to these props do not reach the spinner;
  // only a new mount applies them.
  const settings = useRef({ options, spinOptions });

  // A layout effect adds the spinner before the browser paints, so no empty box appears first.
  useLayoutEffect(() => {
    if (!container.current) return;
    const { options, spinOptions } = settings.current;
    // The parent comes after the spread, so the options cannot move the spinner elsewhere.
    const spinner = new Spinner({ ...options, parent: container.current }, spinOptions);
    // Spinner appends its element outside React's control, so it must be removed here; otherwise a
    // repeated effect would leave two.
    return () => spinner.wrapper.remove();
  }, []);

  return (
    <LoaderStyled
      ref={container}
      className={classNames('loader', asRelative && 'relative', className)}
      data-testid="loader"
      role="progressbar"
      aria-label={we.i18n?.get('loading')}
    />
  );
}

/** Shown instead of a list's entries until they have loaded. */
export const LoadingBlock = () => <Loader asRelative />;

const LoaderStyled = styled.div`
  position: absolute;
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  color: var(--text-tertiary);

  &.relative {
    position: relative;
    inset: auto;
    padding: 24px 0;
  }
`;

export default Loader;
