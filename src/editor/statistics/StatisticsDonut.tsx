/** The large ring chart of a statistics section, with a label or icon in the centre and a caption below. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { getReadableShade } from '~/ui/theme/colors';
import { DonutChart } from './DonutChart';

interface StatisticsDonutProps {
  /**
   * `value` can be larger than this: 5 likes without viewers arrive as 5 of 1.
   */
  totalValue: number;
  value: number;
  color: string;
  icon?: string;
  /**
   * Takes precedence over `icon`. Even an empty string does, because only null and undefined fall
   * back to the icon.
   */
  label?: string;
  caption?: string;
}

/**
 * One colour ties the parts together: the ring segment and the small square in the caption use it
 * unchanged, the centre uses a shade derived from it.
 */
export const StatisticsDonut = ({ totalValue, value, color, icon, label, caption }: StatisticsDonutProps) => (
  <Donut>
    <DonutChart data={[{ value, color }]} total={totalValue} width={80} height={80} />
    <Center style={{ color: getReadableShade(color) }}>{label ?? <Icon char={icon} />}</Center>
    {caption && (
      <Caption>
        <span style={{ background: color }} />
        {caption}
      </Caption>
    )}
  </Donut>
);

/**
 * The chart and `Center` are both assigned to the first grid cell, so they overlap. The caption
 * has no assigned cell and therefore moves to the row below.
 */
const Donut = styled.div`
  display: grid;
  gap: 8px;
  place-items: center;

  > svg {
    grid-area: 1 / 1;
  }
`;

const Center = styled.div`
  grid-area: 1 / 1;
  font-weight: 700;

  > .we-icon {
    display: block;
    font-size: 22px;
  }
`;

const Caption = styled.p`
  color: var(--text-secondary);
  font-size: 12px;
  line-height: 16px;
  text-align: center;

  > span {
    display: inline-block;
    width: 8px;
    height: 8px;
    margin-right: 6px;
  }
`;
