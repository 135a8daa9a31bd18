/** The sections below a post's bar chart: reach, acknowledgements and likes. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { AppProviders } from '~/ui/AppProviders';
import { ThemeColors } from '~/ui/theme/palette';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { getReach } from './getReach';
import { StatisticsDonut } from './StatisticsDonut';
import type { PostStatistics } from './statisticsEntries';
import { MAX_USER_LINKS, UserLinks } from './UserLinks';
import { useAccessorCount, useFigure } from './useFigure';

/**
 * Each value is also a key of `reactions` and ends up in `data-statistics-type`, so a new reaction
 * needs an entry there as well.
 */
export type ReactionType = 'acknowledges' | 'likes';

/**
 * `channelId` is needed for the reach only. Without it, the other sections still appear.
 */
interface StatisticsDetailsProps {
  postId: string;
  channelId?: string;
  statistics: PostStatistics;
  onShowUsers: (type: ReactionType) => void;
}

/**
 * An entry missing from `statistics` leaves out its section. The viewer count divides the
 * reactions, so acknowledgements need at least one viewer, while likes without viewers are divided
 * by 1: 5 likes and 0 viewers give 500%. Only the icons are taken from the reaction entries; the
 * numbers shown come from the lists that each section loads itself.
 */
export function StatisticsDetails({ postId, channelId, statistics, onShowUsers }: StatisticsDetailsProps) {
  const { viewers, acknowledges, likes } = statistics;
  const shared = { postId, onShowUsers };
  return (
    <AppProviders>
      {channelId && FlagMgr.has(FeatureFlag.REACH_VISUALIZATION) && (
        <ReachSection channelId={channelId} visitors={viewers.total} />
      )}
      {acknowledges && viewers.total > 0 && (
        <ReactionSection {...shared} type="acknowledges" icon={acknowledges.icon} visitors={viewers.total} />
      )}
      {likes && <ReactionSection {...shared} type="likes" icon={likes.icon} visitors={viewers.total || 1} />}
    </AppProviders>
  );
}

/** Shows a loading indicator until it has children. */
const Section = ({ type, title, children }: { type: string; title: string; children?: ReactNode }) => (
  <SectionStyled data-statistics-type={type}>
    <h4 aria-level={2}>{title}</h4>
    <div>{children || <Loader />}</div>
  </SectionStyled>
);

/**
 * Has three states: nothing after an error, the loading indicator while `count` is undefined, then
 * the chart. The check is for undefined rather than for a falsy value, because a channel with 0
 * users is a valid result and has to show 0% instead of loading forever.
 */
function ReachSection({ channelId, visitors }: { channelId: string; visitors: number }) {
  const { data: count, isError } = useAccessorCount(channelId);
  if (isError) return null;
  return (
    <Section type="reach" title={we.i18n.get('statistics.reach')}>
      {count !== undefined && (
        <StatisticsDonut
          value={visitors}
          totalValue={count}
          color={ThemeColors.blueLight}
          label={`${getReach(visitors, count)}%`}
          caption={we.i18n.get('statistics.reach.caption', [visitors, count])}
        />
      )}
    </Section>
  );
}

/**
 * The texts are looked up inside functions, so `we.i18n` is needed when a section renders and not
 * already when this module is imported.
 */
const reactions = {
  acknowledges: {
    color: ThemeColors.greenLight,
    // The limit only restricts how many users are listed. The `total` of the response is what the
    // section shows as the number of reactions.
    load: (postId: string, signal: AbortSignal) =>
      new NewsApi().getPostAcknowledgements(postId, { limit: MAX_USER_LINKS }, signal),
    getTexts: (percentage: number) => ({
      title: we.i18n.get('statistics.acknowledges'),
      caption: we.i18n.get('statistics.acknowledges.caption', percentage),
      link: we.i18n.get('statistics.acknowledges.users'),
    }),
  },
  likes: {
    color: ThemeColors.orangeDark,
    load: (postId: string, signal: AbortSignal) =>
      new NewsApi().getPostLikes(postId, { limit: MAX_USER_LINKS }, signal),
    getTexts: (percentage: number) => ({
      title: we.i18n.get('statistics.likes'),
      caption: we.i18n.get('statistics.likes.caption', percentage),
      link: we.i18n.get('statistics.likes.users'),
    }),
  },
};

interface ReactionSectionProps extends Pick<StatisticsDetailsProps, 'postId' | 'onShowUsers'> {
  type: ReactionType;
  icon: string;
  visitors: number;
}

/**
 * Loads one list and feeds both the chart and the pictures from it. List entries without a user
 * are dropped from the pictures but still count in `total`, so fewer pictures than reactions can
 * appear.
 */
function ReactionSection({ postId, type, icon, visitors, onShowUsers }: ReactionSectionProps) {
  const { color, load, getTexts } = reactions[type];
  // The type is part of the key because both sections use the same post ID and would otherwise
  // share one cached list.
  const { data: list, isPending } = useFigure([type, postId], signal => load(postId, signal));
  // Once loading is over, a missing list means that the request failed, and the section disappears
  // without affecting the others. This check must stay below the hook, which has to run on every
  // render.
  if (!isPending && !list?.data) return null;
  // While the list is loading this is 0. The title is already needed then, but the caption
  // computed from the 0 is not shown.
  const total = list?.total ?? 0;
  // 2 likes from 3 visitors give 200 / 3 = 66.67, shown as 67. `visitors` must not be 0 here,
  // which the conditions in `StatisticsDetails` ensure.
  const { title, caption, link } = getTexts(Math.round((total * 100) / visitors));
  return (
    <Section type={type} title={title}>
      {list && (
        <>
          <StatisticsDonut value={total} totalValue={visitors} color={color} icon={icon} caption={caption} />
          <UserLinks
            title={link}
            users={list.data.flatMap(({ user }) => user ?? [])}
            color={color}
            total={total}
            onClick={() => onShowUsers(type)}
          />
        </>
      )}
    </Section>
  );
}

/**
 * The minimum height equals the 80px chart, the 8px gap and one 16px caption line of
 * `StatisticsDonut`, so the section keeps about the same height when the chart replaces the
 * loading indicator.
 */
const SectionStyled = styled.section`
  margin-top: 16px;
  padding-top: 15px;
  border-top: 1px solid var(--hairline);

  > h4 {
    margin-bottom: 8px;
    font-weight: 600;
  }

  > div {
    position: relative;
    display: grid;
    grid-template-columns: repeat(2, minmax(0, 200px));
    justify-content: center;
    min-height: 104px;
    place-items: center;
  }
`;
