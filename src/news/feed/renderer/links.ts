/** Links from the parts of a card. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Channel, Post } from '~/foundation/server/records';
import { createAppLink } from '~/ui/util/elements';
import { defaultContentType } from '../../models/contentTypes';
import { getChannelPath, getPostPath, withQuery } from '../../models/paths';

/** Keeps the current page's query, which can contain the language, for example. */
export function _getLink(post: Pick<Post, 'id'>, type?: string): HTMLAnchorElement {
  const link = createAppLink(withQuery(getPostPath(post.id, type)), 'post-link');
  link.tabIndex = 0;
  return link;
}

/** The default offset skips the three posts that a dashboard shows. */
export const _getChannelLink = (
  channel: Pick<Channel, 'id'>,
  type?: string,
  offset: number | string = 3,
): HTMLAnchorElement => createAppLink(getChannelPath(channel.id, type || defaultContentType, offset));

export function _getAuthorLink({ author }: Pick<Post, 'author'>): HTMLElement {
  const hasProfile = author && !App.getWhitelabelOption('disableProfile');
  return hasProfile
    ? createAppLink(`/profile/${author.id}`, 'author-link')
    : domUtil.createEl('span', 'author-link');
}
