/** Badges on a card: "important" and "please acknowledge". */
import { App } from '~/foundation/app/App';
import type { Post } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { canAcknowledge, isHighlighted } from '../../models/postState';
import type { FeedRenderer } from './FeedRenderer';
import { type CardType, isClassic } from './parts';

export function _getHighlightBadge(this: FeedRenderer, post: Post, type: CardType): HTMLElement | null {
  if (!isHighlighted(post) || isClassic()) return null;
  const text = we.i18n.get('post.highlighted.badge');
  return linkBadge(this, createTextEl('span', 'badge badge-highlighted', text), post, type);
}

export function _getAcknowledgeBadge(this: FeedRenderer, post: Post, type: CardType): HTMLElement | null {
  // Unlike the acknowledge button, the badge doesn't disappear once the reader has acknowledged
  // the post.
  if (this.options.noInteractions || !canAcknowledge(post)) return null;
  const isDone = post.acknowledgements?.isAcknowledged;
  // An acknowledged post uses the key `post.acknowledge.badge.done` and gets the extra class
  // `acknowledged`; an open one uses the key without the suffix.
  const text = we.i18n.get(`post.acknowledge.badge${isDone ? '.done' : ''}`);
  const badge = createTextEl('span', `badge badge-acknowledge${isDone ? ' acknowledged' : ''}`, text);
  return linkBadge(this, badge, post, type);
}

/**
 * Returns the bare badge in a post's own view and on mobile, otherwise a link around it. Callers
 * must insert the returned element, not the badge they passed.
 */
function linkBadge(renderer: FeedRenderer, badge: HTMLElement, post: Post, type: CardType): HTMLElement {
  if (renderer.type === 'postView' || App.isMobile) return badge;
  const link = renderer._getLink(post, type);
  link.classList.add('badge-link');
  link.append(badge);
  return link;
}
