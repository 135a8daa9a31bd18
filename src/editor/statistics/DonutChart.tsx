/**
 * A ring chart whose segments start at the top and run clockwise. It is hidden from screen readers, so its owner must
 * also show the figures as text.
 */
import { keyframes, styled } from 'styled-components';
import { ThemeColors } from '~/ui/theme/palette';

interface DonutChartProps {
  data: { value: number; color: string }[];
  width?: number;
  height?: number;
  /** Percentage of the radius. */
  strokeWidth?: number;
  /** The value that fills the whole ring. */
  total?: number;
  animate?: boolean;
  background?: string;
}

export function DonutChart({
  data,
  width = 50,
  height = 50,
  strokeWidth = 30,
  total = 100,
  animate = true,
  background = ThemeColors.backgroundTertiary,
}: DonutChartProps) {
  const thickness = ((width / 2) * strokeWidth) / 100;
  const ring = { cx: width / 2, cy: height / 2, r: (width - thickness) / 2, pathLength: 100 };
  let end = 0;
  const segments = data.map(({ value, color }) => {
    const start = end;
    end = total > 0 ? Math.min(start + (value * 100) / total, 100) : 0;
    return { start, length: end - start, color };
  });
  return (
    <Ring
      className={animate ? 'animated' : undefined}
      width={width}
      height={height}
      viewBox={`0 0 ${width} ${height}`}
      strokeWidth={thickness}
      aria-hidden
    >
      <circle {...ring} stroke={background} />
      {segments.map(
        ({ start, length, color }) =>
          // The rounded ends of an empty segment would be visible as a dot.
          length > 0 && (
            <circle
              key={start}
              {...ring}
              className="segment"
              stroke={color}
              strokeDasharray={`${length} 200`}
              transform={`rotate(${270 + start * 3.6} ${ring.cx} ${ring.cy})`}
            />
          ),
      )}
    </Ring>
  );
}

const grow = keyframes`
  from {
    stroke-dasharray: 0 200;
  }
`;

const Ring = styled.svg`
  display: block;
  fill: none;
  stroke-linecap: round;

  &.animated > .segment {
    animation: ${grow} 500ms ease-out;
  }
`;
