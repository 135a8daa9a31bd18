/** The source of the news widgets' posts (or the target for new ones): a news page or a channel. */
import type { Channel, EntityList, Post } from '~/foundation/server/records';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { toPlainText } from '~/ui/util/text/plainText';
import type { WidgetConfig } from '../ContentWidget';

export interface NewsSource {
  newspageId?: string;
  channelId?: string;
}

interface FeedSource extends NewsSource {
  feedType: 'posts' | 'dashboard';
  limit: number;
  offset: number;
}

export interface SourcePosts {
  /** The channel or, if set, the news page, which also has a title and an unread marker. */
  record: Channel;
  /** Channels with their posts for a dashboard, otherwise posts. */
  page: EntityList<Post | Channel>;
  /** The time at which they were requested. */
  requested: number;
}

const DEFAULT_LIMIT = 5;

const cleanId = (id: unknown) => (id ? String(id).replace(we.api.regexUnsafeApiUrlParts, '') : '');

/** Returns the fallback for missing, zero, negative and invalid values. */
export const readCount = (value: unknown, fallback: number) =>
  Math.max(0, Number.parseInt(String(value), 10)) || fallback;

export const readSwitch = (value: unknown, fallback = false) =>
  value === undefined || value === '' ? fallback : String(value) === 'true';

export const readLimit = (value: unknown) => readCount(value, DEFAULT_LIMIT);

export const readFeedType = (value: unknown) => (value === 'dashboard' ? value : 'posts');

export const readSource = (config: WidgetConfig): NewsSource => ({
  newspageId: cleanId(config['newspage-id']),
  channelId: cleanId(config['channel-id']),
});

export const readFeedSource = (config: WidgetConfig): FeedSource => ({
  ...readSource(config),
  feedType: readFeedType(config['feed-type']),
  limit: readLimit(config.limit),
  offset: readCount(config.offset, 0),
});

export const hasSource = ({ newspageId, channelId }: NewsSource) => !!(newspageId || channelId);

export const isDashboard = ({ feedType, channelId }: FeedSource) => feedType === 'dashboard' && !channelId;

export const getSourceLink = ({ newspageId, channelId }: NewsSource, contentType?: string) =>
  newspageId || !channelId
    ? `/content/news/${newspageId}`
    : `/content/news/channel/${channelId}/${contentType || 'posts'}/0`;

export async function loadSourcePosts(source: FeedSource): Promise<SourcePosts> {
  const { newspageId = '', channelId = '', feedType, limit, offset } = source;
  const query = isDashboard(source) ? { postLimit: limit } : { limit, offset };
  const requested = Date.now();
  const [record, page] = await Promise.all([
    newspageId ? we.api.getMenuItem(newspageId) : we.api.getInstallation(channelId),
    channelId
      ? we.api.getChannelArticles(channelId, query)
      : we.api.getMenuItemNewsfeed(newspageId, feedType, query),
  ]);
  return { record: record as Channel, page, requested };
}

/** Marks the source as read if its newest posts were shown. */
export function markSourceRead(source: FeedSource, { unreadMarker }: Channel) {
  if (unreadMarker && !source.offset && !isDashboard(source))
    trovane.unreadManager?.handleUnread(unreadMarker);
}

/**
 * Returns the source fields for a settings dialog. If a source cannot be loaded, its id is kept with the given label.
 */
export async function loadSourceOptions(
  { newspageId, channelId }: NewsSource,
  notAvailable: { page: string; channel: string },
) {
  const getTitle = (record: Pick<Channel, 'config'>) =>
    toPlainText(we.i18n.getContent(record.config?.localization)?.title);
  const [page, channel] = await Promise.all([
    newspageId ? new MenuApi().getMenuItem(newspageId).catch(() => undefined) : undefined,
    channelId ? new InstallationsApi().getById<Channel>(channelId).catch(() => undefined) : undefined,
  ]);
  return {
    sourceType: newspageId ? 'page' : 'channel',
    newsPageId: newspageId
      ? { value: newspageId, label: page ? getTitle(page as unknown as Channel) : notAvailable.page }
      : undefined,
    channelId: channelId
      ? {
          value: channelId,
          label: channel ? getTitle(channel) : notAvailable.channel,
          contentType: channel?.contentType,
        }
      : undefined,
  };
}
