/** The progress of an upload. */
import { useId } from 'react';
import { styled } from 'styled-components';
import { ThemeColors } from '../../theme/palette';
import { ThemeProvider } from '../../theme/ThemeProvider';

/**
 * Brings its own theme provider, so that the bar's colour does not depend on where the component
 * is mounted.
 */
export function ProgressBar({ max, value }: { max: number; value: number }) {
  const textId = useId();
  // A `max` of 0 gives 0 instead of NaN. Otherwise rounds to whole percents: 3 of 8 is 37.5, shown
  // as 38.
  const percent = max > 0 ? Math.round((value / max) * 100) : 0;
  return (
    <ThemeProvider>
      <Base>
        <Progress
          style={{ width: `${percent}%` }}
          role="progressbar"
          aria-labelledby={textId}
          aria-valuenow={percent}
          aria-valuemin={0}
          aria-valuemax={100}
        />
        <ProgressText id={textId}>{percent} %</ProgressText>
      </Base>
    </ThemeProvider>
  );
}

/**
 * Clips the bar at the rounded corners and is the reference for the two absolutely positioned
 * children.
 */
const Base = styled.div`
  position: relative;
  width: 100%;
  height: 100%;
  min-height: 40px;
  border-radius: 8px;
  background: #fafafa;
  overflow: hidden;
`;

/**
 * The width comes from the inline style. The text is a sibling, not a child, so this opacity does
 * not fade it.
 */
export const Progress = styled.div`
  position: absolute;
  inset: 0 auto 0 0;
  border-radius: 3px;
  background: ${({ theme }) => theme.colors?.clientPrimary ?? ThemeColors.blue};
  opacity: 0.15;
  transition: width 1s;
`;

export const ProgressText = styled.div`
  position: absolute;
  top: 50%;
  right: 20px;
  font-size: 15px;
  font-weight: 600;
  transform: translateY(-50%);
`;
