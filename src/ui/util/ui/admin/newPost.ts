/** The data that the editor receives for a new post in a channel. */
import { App } from '~/foundation/app/App';
import type { Channel } from '~/foundation/server/records';
import { toPlainText } from '../../text/plainText';
import type { AdminLink } from './adminLink';

export const mayContribute = ({ rights }: Channel) => we.authMgr.hasRight('CONTRIBUTE', rights);

const mayUseFullEditor = ({ rights }: Channel) =>
  we.authMgr.hasRight('ACCESS_ADMIN') && we.authMgr.hasRight('CONTENT', rights);

export const getChannelTitle = ({ config }: Channel): string =>
  toPlainText(we.i18n.getContent(config.localization)?.title);

const LONGEST_TEXT = 8;

/** Uses the short text if the long one does not fit on a small phone. */
export function getCreateText(): string {
  const text = we.i18n.get('feed.create.long');
  const isTooLong = App.isMobile && App.isCompact && text.length > LONGEST_TEXT;
  return isTooLong ? we.i18n.get('feed.create') : text;
}

export function describeNewPost(channel: Channel): AdminLink {
  const { id, contentType } = channel;
  const link = `/admin/plugin/news/${id}/new`;
  return {
    link,
    fullEditorLink: mayUseFullEditor(channel) ? link : undefined,
    submitAction: 'publish',
    contentType: 'post',
    postType: contentType,
    channelID: id,
    channelData: channel,
    callbackPageID: 'feed',
    pluginID: 'news',
    trackingEvent: 'create article (client)',
    trackingData: { channel: id, action: 'start' },
  };
}
