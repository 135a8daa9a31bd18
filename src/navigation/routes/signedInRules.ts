/** Pages of the signed-in user: profile, editor, notifications, launchpad, settings, bookmarks, achievements. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { isNotificationCenterEnabled } from '../isNotificationCenterEnabled';
import { loadUserList } from './postPages';
import { pathOf, type RuleGroup, type Visit } from './Visit';

/**
 * Each condition that fails falls through to the ones after it. No two branches share a first
 * segment, so a page that is switched off ends at the final false. A phone page such as the editor
 * does the same on desktops.
 */
export const signedInRules: RuleGroup = async visit => {
  // The rules below need a signed-in user; openProfile, for example, takes the ID of that user
  // when the path has none.
  if (!we.authMgr.getUser()) return false;
  const { segments, show } = visit;
  const [first, second] = segments;
  // The path "/notifications/page" gives the segments "notifications" and "page", so asPage is
  // true here and the address that is shown keeps its "page" part.
  const asPage = second === 'page';
  // hasFlag is called without its object below, so it has to work without `this`.
  const { hasFlag } = we.authMgr;

  if (first === 'welcome') return openWelcome(visit);
  if (first === 'profile' && !App.getWhitelabelOption('disableProfile')) return openProfile(visit);
  if (first === 'editor' && App.isMobile) {
    const { editorPage } = await import('~/editor/publishing/EditorPage');
    return show(editorPage, undefined, '/editor');
  }
  if (first === 'notifications' && App.isMobile && isNotificationCenterEnabled()) {
    const { NotificationsPage } = await import('~/user/notifications/NotificationsPage');
    return show(NotificationsPage, { asPage }, pathOf('/notifications', asPage && 'page'));
  }
  if (first === 'launchpad') {
    // The check comes from the same lazily loaded module as the page, so the module is fetched
    // even if the launchpad turns out to be disabled. In that case nothing further down matches
    // and the result is false.
    const { isLaunchpadEnabled, LaunchpadPage } = await import('../pages/LaunchpadPage');
    if (isLaunchpadEnabled()) return show(LaunchpadPage, { asPage }, pathOf('/launchpad', asPage && 'page'));
  }
  // This branch needs no check, because settingsRules has a page for any section.
  if (first === 'settings') return settingsRules(visit);
  if (first === 'bookmarks' && !hasFlag(FeatureFlag.NO_BOOKMARKING)) {
    const { bookmarksPage } = await import('~/news/bookmarks/BookmarksPage');
    return show(bookmarksPage, { asPage }, '/bookmarks');
  }
  if (first === 'achievements' && hasFlag(FeatureFlag.PREVIEW_ACHIEVEMENTS)) {
    const { achievementsPage } = await import('~/user/achievements/AchievementsPage');
    return show(achievementsPage, { asPage }, '/achievements');
  }
  return false;
};

/** Opens above a page, on desktops in a dialog without a URL. The empty data tells it that the user asked for it. */
async function openWelcome({ show, goOnWith }: Visit): Promise<boolean> {
  const { welcome } = await import('~/signin/welcome/welcome');
  // Right after a start there is no page yet. The home page must be finished before the dialog
  // opens above it, hence the await.
  if (!NavigationMgr.getPage()) await goOnWith(we.getHomeLink());
  if (App.isMobile) return show(welcome, {}, '/welcome');
  // The desktop dialog does not go through show, so the function itself has to report that the
  // visit was handled.
  await welcome.show({});
  return true;
}

async function openProfile({ segments, show }: Visit): Promise<boolean> {
  // For "/profile" the second segment is missing and the ID of the signed-in user takes its place.
  // "/profile/u1/comments/c2/likes" gives userID "u1", part "comments", commentID "c2" and
  // commentPart "likes".
  const [, userID = we.authMgr.getUserId(), part, commentID, commentPart] = segments;
  // The list of likes has an address on phones only. On desktops the same path goes on to the
  // profile of that user, and the address becomes the one of the profile.
  if (App.isMobile && part === 'comments' && commentPart === 'likes') {
    const { UserList } = await loadUserList();
    const address = `/profile/${userID}/comments/${commentID}/likes`;
    return show(new UserList(), { postID: commentID, type: 'commentLikes' }, address);
  }
  const { ProfilePage } = await import('~/user/profile/ProfilePage');
  const asPage = part === 'page';
  return show(ProfilePage, { userID, asPage }, pathOf('/profile', userID, asPage && 'page'));
}

/**
 * A section that is unknown, or that this user or device may not open, ends at the general
 * settings page at the bottom. "/settings/channels" on a desktop therefore opens "/settings".
 */
async function settingsRules(visit: Visit): Promise<boolean> {
  const { segments, show } = visit;
  const [, section, last] = segments;
  const asPage = last === 'page';

  if (
    section === 'channels' &&
    App.isMobile &&
    we.authMgr.hasFlag(FeatureFlag.PREVIEW_CHANNEL_SUBSCRIPTIONS)
  ) {
    const { channelManager } = await import('~/news/channels/ChannelManager');
    return show(channelManager, { asPage }, pathOf('/settings/channels', asPage && 'page'));
  }
  if (section === 'groups' && we.authMgr.hasGroups()) return openGroupManager(visit);
  // Users who sign in through SSO alone skip this page and get the general settings.
  if (section === 'password' && !we.authMgr.isSSOUserOnly()) {
    const { passwordSettingsPage } = await import('~/user/settings/PasswordSettingsPage');
    return show(passwordSettingsPage, undefined, '/settings/password');
  }
  if (section === 'notifications') {
    const { notificationSettingsPage } = await import('~/user/settings/NotificationSettingsPage');
    return show(notificationSettingsPage, undefined, '/settings/notifications');
  }
  if (section === 'language') {
    const { LanguageSettingsPage } = await import('~/user/settings/LanguageSettingsPage');
    return show(LanguageSettingsPage, undefined, '/settings/language');
  }
  if (section === 'account') {
    const { AccountSettingsPage } = await import('~/user/settings/AccountSettingsPage');
    return show(AccountSettingsPage, undefined, '/settings/account');
  }
  if (section === 'feedback') {
    const { feedbackPage } = await import('~/user/settings/FeedbackPage');
    return show(feedbackPage, undefined, '/settings/feedback');
  }
  const { SettingsPage } = await import('~/user/settings/SettingsPage');
  // Here "page" is the second segment, as in "/settings/page"; for the sections above it is the
  // third.
  return show(SettingsPage, { asPage: section === 'page' }, '/settings');
}

/**
 * A page on phones, a dialog above the current page on desktops. If there is no page yet, the home page is shown first.
 */
async function openGroupManager({ segments: [, , last], data, show, goOnWith }: Visit): Promise<boolean> {
  const { groupManager } = await import('~/news/groups/GroupManager');
  // The query passed with the navigation wins. An empty one counts as missing, so the query of the
  // address bar is used then.
  const filter = we.util.common.urlSearchString2Object(data?.search || location.search);
  if (App.isMobile) {
    const asPage = last === 'page';
    return show(groupManager, { asPage, filter }, pathOf('/settings/groups', asPage && 'page'));
  }
  if (!NavigationMgr.getPage()) await goOnWith(we.getHomeLink());
  // A dialog that is still in the document stays as it is, with the filter it was opened with,
  // instead of being shown twice.
  if (!groupManager.widget?.isConnected) groupManager.show({ filter });
  return true;
}
