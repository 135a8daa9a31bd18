/** The column layouts of a page section. */
import { Drawing, type InlineIconProps } from './Drawing';

const WIDTH = 30.146;
const HEIGHT = 24;
/**
 * Space between the edge of the view box and the columns, on all four sides.
 */
const MARGIN = 4;
/**
 * Space between neighbouring columns.
 */
const GAP = 2;

interface SectionProps extends InlineIconProps {
  /** The relative widths of the columns. */
  columns: number[];
  description: string;
}

/**
 * Only the ratio of the columns matters: `[1, 2]` and `[2, 4]` look the same. Their sum must be
 * above 0, as it is a divisor; an empty list draws just the frame.
 */
function Section({ columns, ...svgProps }: SectionProps) {
  // What the columns share after margins and gaps: 30.146 - 8 - 2 = 20.146 for two columns.
  const room = WIDTH - 2 * MARGIN - GAP * (columns.length - 1);
  const total = columns.reduce((sum, column) => sum + column, 0);
  const blocks = columns.map((column, index) => {
    // The sum of the columns to the left. For `[1, 2]`, the first block starts at 4 and is 6.715
    // wide; the second starts at 4 + 2 + 6.715 = 12.715, is 13.431 wide and ends at 26.146, which
    // leaves the right margin of 4.
    const before = columns.slice(0, index).reduce((sum, width) => sum + width, 0);
    return { x: MARGIN + GAP * index + (room * before) / total, width: (room * column) / total };
  });
  return (
    <Drawing width={WIDTH} height={HEIGHT} viewBox={`0 0 ${WIDTH} ${HEIGHT}`} fill="none" {...svgProps}>
      <rect
        className="accent-stroke"
        x="1"
        y="1"
        width={WIDTH - 2}
        height={HEIGHT - 2}
        rx="2.5"
        stroke="#464B50"
        strokeWidth="1.5"
      />
      {blocks.map(({ x, width }) => (
        <rect
          key={x}
          className="accent-fill"
          x={x}
          y={MARGIN}
          width={width}
          height={HEIGHT - 2 * MARGIN}
          rx="1"
          fill="#464B50"
        />
      ))}
    </Drawing>
  );
}

export const Section100Icon = (props: InlineIconProps) => (
  <Section columns={[1]} description={we.i18n.get('icons.section.100')} {...props} />
);

export const Section5050Icon = (props: InlineIconProps) => (
  <Section columns={[1, 1]} description={we.i18n.get('icons.section.50-50')} {...props} />
);

export const Section3366Icon = (props: InlineIconProps) => (
  <Section columns={[1, 2]} description={we.i18n.get('icons.section.33-66')} {...props} />
);

export const Section6633Icon = (props: InlineIconProps) => (
  <Section columns={[2, 1]} description={we.i18n.get('icons.section.66-33')} {...props} />
);

export const Section333333Icon = (props: InlineIconProps) => (
  <Section columns={[1, 1, 1]} description={we.i18n.get('icons.section.33-33-33')} {...props} />
);

/**
 * Three gaps leave 16.146 units, so each column is about 4 wide.
 */
export const Section25252525Icon = (props: InlineIconProps) => (
  <Section columns={[1, 1, 1, 1]} description={we.i18n.get('icons.section.25-25-25-25')} {...props} />
);
