/** The bar chart at the top of a post's statistics. */
import { domUtil } from '~/foundation/app/domUtil';
import { createIcon, createTextEl } from '~/ui/util/elements';
import type { PostStatistics } from './statisticsEntries';

/**
 * Pixels added to a label's width when `placeLabels` checks whether it fits next to the filled
 * part.
 */
const LABEL_GAP = 10;

/**
 * The keys must match those of `PostStatistics`, because `renderBarChart` looks up each label by
 * the name of its entry.
 */
const getLabels = (): Record<string, string> => ({
  views: we.i18n.get('statistics.views'),
  viewers: we.i18n.get('statistics.viewers'),
  acknowledges: we.i18n.get('statistics.acknowledges'),
  likes: we.i18n.get('statistics.likes'),
  comments: we.i18n.get('statistics.comments'),
  shares: we.i18n.get('statistics.shares'),
});

/**
 * Returns a detached element. The caller has to insert it into the page and then call
 * `placeLabels`, since widths cannot be measured before that.
 */
export function renderBarChart(statistics: PostStatistics): HTMLElement {
  const entries = Object.entries(statistics);
  // The 1 prevents a division of 0 by 0 when all totals are 0. The bars then get a width of 0%
  // instead of an invalid one.
  const max = Math.max(1, ...entries.map(([, { total }]) => total));
  const labels = getLabels();
  const chart = domUtil.createEl('div', `chart chart-bar bars-${entries.length}`);
  for (const [name, { icon, total }] of entries) {
    // The largest total fills its bar: totals of 8 and 2 give 100% and 25%.
    const share = (total / max) * 100;
    const bar = domUtil.createEl('div', `bar key-${name}`, null, null, chart);
    domUtil.createEl('span', 'fill', null, null, bar).style.width = `${share}%`;
    const caption = createIcon(icon);
    caption.classList.add('caption');
    // Stores the unfilled percentage for `placeLabels`, for example 75 for a bar filled to 25%.
    const label = domUtil.createEl('p', 'label', null, { 'data-offset-right': 100 - share });
    label.append(createTextEl('b', '', String(total)), ' ', createTextEl('span', 'descr', labels[name]));
    bar.append(caption, label);
  }
  return chart;
}

/** Moves labels that do not fit next to their bar into the bar. The chart must already be in the page. */
export function placeLabels(chart: HTMLElement) {
  for (const label of chart.querySelectorAll<HTMLElement>('.label')) {
    const offset = Number(label.dataset.offsetRight);
    const barWidth = label.parentElement?.clientWidth ?? 0;
    // With an offset of 75, a bar of 400px has 300px free. A label of 280px needs 290px and stays
    // outside, one of 295px needs 305px and moves inside.
    const isInside = label.offsetWidth + LABEL_GAP > (barWidth * offset) / 100;
    label.classList.toggle('inside', isInside);
    // Inside, the label ends where the fill ends. Otherwise the inline value is cleared, so that
    // an earlier placement does not persist when the function runs again.
    label.style.right = isInside ? `${offset}%` : '';
  }
}
