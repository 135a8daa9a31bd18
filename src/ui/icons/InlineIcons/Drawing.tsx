/** Renders the svg element of the inline icons with their default size and their title. */
import type { SVGProps } from 'react';
import { outlines } from './outlines';

export type InlineIconProps = SVGProps<SVGSVGElement>;

interface DrawingProps extends InlineIconProps {
  /** Announced by screen readers. */
  description?: string;
}

export const Drawing = ({ description, children, ...svgProps }: DrawingProps) => (
  // biome-ignore lint/a11y/noSvgWithoutTitle: a title would also show as a tooltip
  <svg {...svgProps}>
    {description && <desc>{description}</desc>}
    {children}
  </svg>
);

interface OutlineProps extends DrawingProps {
  outline: keyof typeof outlines;
  /** Side of the square view box. */
  side?: number;
}

/** A single filled shape in the svg element's `fill`. */
export const Outline = ({ outline, side = 256, ...svgProps }: OutlineProps) => (
  <Drawing width={16} height={16} viewBox={`0 0 ${side} ${side}`} fill="currentColor" {...svgProps}>
    <path d={outlines[outline]} transform={side === 256 ? undefined : `scale(${side / 256})`} />
  </Drawing>
);

/** Line drawings on a 20 × 20 grid, in the accent colour of their surroundings. */
export const Lines = ({ children, ...svgProps }: DrawingProps) => (
  <Drawing width={26} height={26} viewBox="0 0 20 20" fill="none" {...svgProps}>
    <g
      className="accent-stroke"
      stroke="#464B50"
      strokeWidth={1.25}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {children}
    </g>
  </Drawing>
);
