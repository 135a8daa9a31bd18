/** A small ring chart with the percentage of a channel's users who have seen a post, and the numbers in a tooltip. */
import { type ReactNode, use } from 'react';
import { styled } from 'styled-components';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { ThemeColors } from '~/ui/theme/palette';
import { ChannelAccessorCountContext } from './ChannelAccessorCountProvider';
import { DonutChart } from './DonutChart';
import { getReach } from './getReach';
import { useFigure } from './useFigure';

interface DonutReachProps {
  postId: string;
  /** Loaded if undefined. */
  visitorCount?: number;
  /**
   * DonutChart derives the radius and thickness from the width alone: 25 gives a thickness of 6.25
   * and a radius of 9.375. A height below the width would cut the ring off.
   */
  width?: number;
  height?: number;
}

export function DonutReach({ postId, visitorCount, width = 25, height = 25 }: DonutReachProps) {
  // Without a ChannelAccessorCountProvider above, the context is an empty object, so the count
  // stays undefined and the component ends up rendering nothing.
  const { accessorCount, accessorLoading, accessorError } = use(ChannelAccessorCountContext);
  const stats = useFigure(
    ['stats', postId],
    signal => new NewsApi().getStats(postId, signal),
    visitorCount === undefined,
  );
  // A given count of 0 is kept, because only null and undefined fall through to the loaded figure.
  const visitors = visitorCount ?? stats.data?.registeredVisitors;

  // Shared by the loading, error and result states. The chart itself is hidden from screen
  // readers, so the label on the wrapper carries the meaning, and it doubles as the tooltip if
  // none is passed.
  const renderRing = (value: number, total: number, color: string, label: string, tooltip?: ReactNode) => (
    <Reach className="donut-reach tooltip-parent" role="img" aria-label={label} tabIndex={0}>
      <DonutChart data={[{ value, color }]} total={total} width={width} height={height} strokeWidth={50} />
      <div className="tooltip">{tooltip ?? label}</div>
    </Reach>
  );

  if (stats.isLoading || accessorLoading)
    return renderRing(0, 0, ThemeColors.blue, we.i18n.get('DonutReach.tooltip.loading'));
  if (stats.isError || accessorError)
    return renderRing(1, 1, ThemeColors.red, we.i18n.get('DonutReach.tooltip.error'));
  if (visitors === undefined || accessorCount === undefined) return null;

  const score = we.i18n.get('DonutReach.tooltip.score', getReach(visitors, accessorCount));
  // With 25 visitors and 200 users, the segment covers 12.5 % of the ring. DonutChart caps it at
  // 100 % if there are more visitors than users.
  return renderRing(
    visitors,
    accessorCount,
    ThemeColors.blue,
    score,
    <>
      <b>{score}</b>
      <ReachInfoTable>
        <tbody>
          <tr>
            <td className="key">{we.i18n.get('DonutReach.tooltip.potential')}</td>
            <td className="value">{accessorCount}</td>
          </tr>
          <tr>
            <td className="key">{we.i18n.get('DonutReach.tooltip.actual')}</td>
            <td className="value">{visitors}</td>
          </tr>
        </tbody>
      </ReachInfoTable>
    </>,
  );
}

const Reach = styled.div`
  display: inline-block;
  border-radius: 50%;
  vertical-align: middle;

  > .tooltip::after {
    position: absolute;
    top: 100%;
    left: calc(50% - 6px);
    border: 6px solid transparent;
    border-top-color: var(--text);
    content: '';
  }
`;

export const ReachInfoTable = styled.table`
  width: 190px;
  margin-top: 4px;
  border-spacing: 0;
  table-layout: fixed;

  .key {
    text-align: left;
  }

  .value {
    width: 48px;
    text-align: right;
  }
`;
