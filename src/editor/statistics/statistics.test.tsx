// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { buildPost, render, setUpApp } from '~/testing';
import { AppProviders } from '~/ui/AppProviders';
import { renderBarChart } from './barChart';
import { ChannelAccessorCountProvider } from './ChannelAccessorCountProvider';
import { DonutReach } from './DonutReach';
import { StatisticsDetails } from './StatisticsDetails';
import { getStatisticsEntries } from './statisticsEntries';

/**
 * Only creates the spy. Each test then decides whether the count resolves or rejects.
 */
const mockAccessors = () => vi.spyOn(InstallationsApi.prototype, 'getNewsChannelAccessorCount');

// Without the flag, `StatisticsDetails` would leave out the reach for that reason alone, and the
// test with the failing count would prove nothing.
beforeEach(() => void setUpApp({ flags: [FeatureFlag.REACH_VISUALIZATION] }));
// The spies sit on the prototypes of the API classes, so they would otherwise carry over into the
// next test.
afterEach(() => vi.restoreAllMocks());

// Sharing is allowed and enabled here and has 2 shares, yet only the bars for views and viewers
// are expected, because the post has no default sharing URL. Both totals are 0, which also covers
// the lower limit of 1 for the maximum.
test('shows empty bars without visitors, and none for sharing without a URL', () => {
  const off = { likingEnabled: false, commentingEnabled: false, acknowledgingEnabled: false };
  const post = buildPost({ ...off, sharingAllowed: true, sharingEnabled: true });
  const chart = renderBarChart(
    getStatisticsEntries(post, { registeredVisits: 0, registeredVisitors: 0, shares: 2 }),
  );
  expect([...chart.querySelectorAll<HTMLElement>('.fill')].map(({ style }) => style.width)).toEqual([
    '0%',
    '0%',
  ]);
});

// 10 of 41 is 24.39% and is rounded up to 25. 7 of 100 must stay at 7 despite the rounding, and a
// channel with 0 users must not lead to a division by 0.
test.each([
  [10, 41, 'Reach: 25%'],
  [7, 100, 'Reach: 7%'],
  [5, 0, 'Reach: 0%'],
  [5, new Error('down'), 'The reach could not be loaded.'],
])('shows the reach of %s visitors out of %s', async (visitors, count, label) => {
  // The rejected promise is created only when the method is called, so it has a handler by the
  // time it rejects.
  mockAccessors().mockImplementation(() =>
    count instanceof Error ? Promise.reject(count) : Promise.resolve(count),
  );
  const container = render(
    <AppProviders>
      <ChannelAccessorCountProvider channelId="channel">
        <DonutReach postId="post" visitorCount={visitors} />
      </ChannelAccessorCountProvider>
    </AppProviders>,
  );
  await expect.poll(() => container.querySelector('[role=img]')?.getAttribute('aria-label')).toBe(label);
});

// 2 of 3 is rounded to 67%. Without visitors, the likes are divided by 1 and the acknowledgements
// are missing. The badge shows 5 - 3 = 2 in the second case, and in the third 147, which is above
// 99 and becomes dots.
test.each([
  { visitors: 3, likes: 2, caption: '67% liked this', more: '', sections: ['acknowledges', 'likes'] },
  { visitors: 0, likes: 5, caption: '500% liked this', more: '+2', sections: ['likes'] },
  { visitors: 300, likes: 150, caption: '50% liked this', more: '...', sections: ['acknowledges', 'likes'] },
])(
  'shows $likes likes of $visitors visitors, also if the reach cannot be loaded',
  async ({ visitors, likes, ...expected }) => {
    // The channel ID is passed and the flag is set, so the reach section starts loading and has to
    // disappear after this error.
    mockAccessors().mockRejectedValue(new Error('down'));
    // The empty `data` still counts as a loaded list. It also leaves the button without pictures,
    // so its whole text is that of the badge.
    const list = { total: likes, limit: 3, offset: 0, data: [] };
    vi.spyOn(NewsApi.prototype, 'getPostLikes').mockResolvedValue(list);
    vi.spyOn(NewsApi.prototype, 'getPostAcknowledgements').mockResolvedValue(list);
    // The same total is used for every figure, which shows that the number of likes comes from the
    // loaded list and not from this entry.
    const entry = { icon: 'x', total: visitors };
    const statistics = { views: entry, viewers: entry, acknowledges: entry, likes: entry };
    const container = render(
      <StatisticsDetails postId="post" channelId="channel" statistics={statistics} onShowUsers={vi.fn()} />,
    );
    // Polls because the reach section is present until its request fails, and the captions appear
    // only after the lists have loaded.
    await expect
      .poll(() => ({
        caption: container.querySelector('[data-statistics-type=likes] p')?.textContent,
        more: container.querySelector('[data-statistics-type=likes] button')?.textContent,
        sections: [...container.querySelectorAll('section')].map(({ dataset }) => dataset.statisticsType),
      }))
      .toEqual(expected);
  },
);
