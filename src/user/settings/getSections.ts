/** The types of notifications that can be configured, each with its delivery channels. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { NotificationChannel } from '~/foundation/server/records';

/**
 * Works out from plugins, flags and the whitelabel option which sections the user can configure.
 * They are added in display order, and an empty result is valid: the settings page then drops its
 * link, and the notifications page shows a blank slate.
 */
export interface NotificationSection {
  id: 'posts' | 'comments' | 'mentions' | 'chat';
  toggles: NotificationChannel[];
}

export function getSections(): NotificationSection[] {
  const { authMgr } = we;
  const isReduced = App.getWhitelabelOption('velmarkAdjustments');
  const hasNews = authMgr.hasPlugin('news');
  const getsEmail = !isReduced && !authMgr.isSimpleCodeUser() && authMgr.hasEmailAddress();

  const sections: NotificationSection[] = [];
  // Push is offered in any case, e-mail only if all conditions of `getsEmail` hold.
  if (hasNews) sections.push({ id: 'posts', toggles: getsEmail ? ['push', 'email'] : ['push'] });
  if (hasNews && !isReduced && !FlagMgr.has(FeatureFlag.NO_COMMENT_NOTIFICATIONS))
    sections.push({ id: 'comments', toggles: ['push'] });
  // Depends on the flag alone, so mentions can appear without the news plugin.
  if (FlagMgr.has(FeatureFlag.MENTIONS_POC)) sections.push({ id: 'mentions', toggles: ['push'] });
  if (authMgr.hasPlugin('chat') && !isReduced && !authMgr.isChatOptOut())
    sections.push({ id: 'chat', toggles: ['push'] });
  return sections;
}
