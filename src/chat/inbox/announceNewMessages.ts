/** Updates the menu's unread count and plays a sound when a poll brings new messages, on a desktop. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { unreadManager } from '~/navigation/menus/unreadManager';
import type { ConversationEntity } from '../ConversationEntity';
import { isAppPaused } from '../PollTimer';
import { Beep } from './Beep';
import type { ConversationIndex } from './ConversationIndex';

/** Call it before the polled records are added to the index. */
export function announceNewMessages(
  polled: ConversationEntity[],
  index: ConversationIndex,
  activeID?: string,
) {
  const unseen = polled.filter(
    ({ id, unreadMessagesCount = 0 }) =>
      unreadMessagesCount > (index.get(id)?.unreadMessagesCount ?? 0) && (id !== activeID || isAppPaused()),
  );
  if (!unseen.length) return;
  unreadManager.pollUnreads();
  if (FlagMgr.has(FeatureFlag.PREVIEW_CHAT_SOUNDS) && we.browser !== 'safari') new Beep();
}
