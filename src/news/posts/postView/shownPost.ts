/** Reads type, title and classes of a post for the post page. */
import { App } from '~/foundation/app/App';
import type { Id, Post, PostContents } from '~/foundation/server/records';
import { toSingular } from '../../models/contentTypes';

/** `short`: a placeholder that contains only the id until the full record is loaded. */
export type ShownPost = Post & { short?: boolean };

export const createPlaceholder = (id: Id) => ({ id, short: true }) as ShownPost;

/** What readers see of a post besides its counts. If it changes, the post must be rendered again. */
export const getAppearance = (post: ShownPost): string =>
  JSON.stringify([
    post.contents,
    post.source?.collection?.childrenIDs,
    post.published,
    post.highlighted,
    post.acknowledgingEnabled,
    post.commentingEnabled,
    post.likingEnabled,
    post.sharingEnabled,
  ]);

const withoutSpaces = (text: string) => text.replace(/\s+/g, '');

export const isCollection = ({ source }: ShownPost): boolean => !!source?.collection?.childrenIDs;

/** Taken from the URL, otherwise from the channel. */
export const getPostType = ({ channel }: ShownPost, type?: unknown): string | undefined =>
  (type as string | null | undefined) || (channel?.contentType ? toSingular(channel.contentType) : undefined);

export const getPostTitle = (type?: string): string =>
  we.i18n.get(type ? `post.title.${type}` : 'post.title');

export const getContents = ({ contents }: ShownPost): PostContents => we.i18n.getContent(contents) ?? {};

export function getPostClasses({ id, externalID }: ShownPost): string[] {
  const ids = [id, externalID];
  if (App.getWhitelabelOption('velmarkAdjustments')) ids.push(externalID?.split('-')[0]);
  return ids.flatMap(name => (name && withoutSpaces(name) ? `post-${withoutSpaces(name)}` : []));
}
