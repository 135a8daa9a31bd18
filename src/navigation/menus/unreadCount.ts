/** The unread badge of a menu entry. */
import { domUtil } from '~/foundation/app/domUtil';
import type { UnreadMarker } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { unreadManager } from './unreadManager';
import './unreadCount.css';

type Marker = Partial<UnreadMarker>;

export const unreadLabel = ({ label, number, hasMore }: Marker): string =>
  label || `${number}${hasMore ? '+' : ''}`;

/** Read by screen readers after the entry's title. */
export const unreadText = ({ number }: Marker): string =>
  we.i18n.get(`widget.chat.conversation.unread-conversation.${number === 1 ? 'singular' : 'plural'}`, [
    number,
  ]);

export function renderUnreadCount(
  marker?: Marker | null,
  { isBulletNode }: { isBulletNode?: boolean } = {},
): HTMLElement | undefined {
  if (!marker?.number || !marker.ref || marker.present === false) return undefined;
  unreadManager.discoveredUnreadMarker(marker);
  return domUtil.createEl('span', classNames('unread-count', isBulletNode && 'bullet-unread'), null, {
    'data-ref': marker.ref,
    'data-value': marker.number,
    label: unreadLabel(marker),
  });
}

/** Fades the badge until the next menu update removes it. */
export function markLinkRead(link: Element) {
  const count = link.querySelector<HTMLElement>('.unread-count');
  if (count?.dataset.ref && unreadManager.markRead(count.dataset.ref)) count.classList.add('marked');
}
