/** The posts of a channel, starting with the newest or at an offset. */
import type { Channel, Installation } from '~/foundation/server/records';
import { NotFoundRoute } from '~/navigation/routed/NotFoundRoute';
import { PageLoading } from '~/navigation/routed/PageLoading';
import {
  usePageAttributes,
  usePageClasses,
  usePageIdentity,
  useRouteLocation,
} from '~/navigation/routed/RoutePageContext';
import { RoutePageHeader } from '~/navigation/routed/RoutePageHeader';
import { useInstallation } from '~/navigation/routed/storeItems';
import { NewsListContent } from '../feed/NewsListContent';
import { ChannelModel } from '../models/ChannelModel';
import { useChannelPosts } from '../queries/newsHooks';
import { useCreatePostHeaderButtons } from './createPostButtons';

/**
 * Shows a channel's archive for a route with the parameters id, type and offset. The channel is
 * loaded first, and ChannelPostsList is mounted only when it is there, so the posts are requested
 * with the id of a known channel. Until then the header has an empty title above the loading
 * state. If the channel fails to load, a not-found page replaces everything and can request it
 * again.
 */
const POSTS_PER_PAGE = 10;
/**
 * For other types getTitle uses the general key "archive.title".
 */
const contentTypes = ['articles', 'pictures', 'updates'];

/** With an offset, the title says that these are older posts. */
function getTitle(channel: Installation | undefined, offset: number, pathType?: string): string {
  if (!channel) return '';
  const title = new ChannelModel(channel as Channel).title;
  if (!offset) return title;
  // The channel's own type takes precedence over the one in the path, and only the latter is
  // converted to lower case.
  const type = channel.contentType ?? pathType?.toLowerCase();
  // For updates at offset 10 the key is "archive.title.updates", and its text precedes the
  // channel's title, separated by a colon.
  const key = type && contentTypes.includes(type) ? (`archive.title.${type}` as const) : 'archive.title';
  return `${we.i18n.get(key)}: ${title}`;
}

export function ChannelArchiveRoute() {
  const { id = '', type, offset: offsetText = '' } = useRouteLocation().parameters;
  // A missing or unreadable offset becomes 0, which means the newest posts.
  const offset = Number.parseInt(offsetText, 10) || 0;
  const { result: channel, isLoading, isError, refresh } = useInstallation(id);
  // A request that ends without an error but also without a channel counts as failed.
  const hasFailed = isError || (!isLoading && !channel);

  usePageIdentity({ id: 'archive', channelID: id });
  usePageClasses(['new-feed', 'archive', channel && `archive-${channel.id}`], !hasFailed);
  usePageAttributes({ 'data-installation-id': channel?.id, 'data-space-id': channel?.spaceID });
  const sides = useCreatePostHeaderButtons(channel?.id, 'channel');

  // Has to stay below the hooks, because React needs the same hooks in the same order on every
  // render.
  if (hasFailed) return <NotFoundRoute pluginId="news" refresh={refresh} />;
  return (
    <>
      <RoutePageHeader title={getTitle(channel, offset, type)} {...sides} />
      {isLoading && <PageLoading pluginId="news" />}
      {channel && <ChannelPostsList channel={channel} offset={offset} refreshChannel={refresh} />}
    </>
  );
}

interface ChannelPostsListProps {
  channel: Installation;
  offset: number;
  refreshChannel: () => Promise<unknown>;
}

function ChannelPostsList({ channel, offset, refreshChannel }: ChannelPostsListProps) {
  const posts = useChannelPosts(channel.id, POSTS_PER_PAGE, offset);
  // With an offset the list does not start with the newest posts, so it gets no unread marker.
  // Otherwise the record from authMgr is preferred as a whole: if it exists but has no marker, the
  // marker of the loaded channel is not used.
  return (
    <NewsListContent
      query={posts}
      refreshOwner={refreshChannel}
      unreadMarker={offset ? undefined : (we.authMgr.getInstallation(channel.id) ?? channel).unreadMarker}
    />
  );
}
