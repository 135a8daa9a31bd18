/** Renders a user's comments below their profile, in the older or the routed list, and handles their links. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { User } from '~/foundation/server/records';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { warnExternalLink } from '~/foundation/state/links/handleLinkClick';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { AppProviders } from '~/ui/AppProviders';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';
import { name } from '~/ui/util/ui/people';
import { ProfileCommentSection } from './ProfileCommentSection';
import { ProfileCommentStream } from './ProfileCommentStream';

/**
 * Builds the comments area inside a given scroller and wires its link clicks. A feature flag picks
 * the list: without it a stream object that renders into the new parent, with it a React section
 * mounted in a child of that parent. The click handler sits on the parent and is registered before
 * either list is built. In both cases the caller gets an object whose dispose() ends the list.
 */
interface Host {
  isMyself: boolean;
  content: HTMLElement;
  scroller: HTMLElement;
}

export function renderProfileComments(
  user: User,
  { isMyself, content, scroller }: Host,
): { dispose(): void } {
  const emptyText = isMyself
    ? we.i18n.get('profile.comments.blank-slate.myself')
    : we.i18n.get('profile.comments.blank-slate', name(user));
  const parent = domUtil.createEl('div', 'profile-comments', null, null, scroller);
  domUtil.on(parent, 'click', '.comment a[href]', _onClickCommentLink);
  if (!FlagMgr.has(FeatureFlag.PAGES_REWORK))
    return new ProfileCommentStream({ userID: user.id, emptyText, parent, content });

  const container = domUtil.createEl('div', '', null, null, parent);
  mount(
    container,
    <AppProviders>
      <ProfileCommentSection userID={user.id} emptyText={emptyText} />
    </AppProviders>,
  );
  // Ends the React tree only; the elements stay in the scroller and go when their owner removes
  // it.
  return { dispose: () => safeUnmount(container) };
}

function _onClickCommentLink(event: Event) {
  // The click may land on an element inside the anchor, so the closest anchor is looked up.
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  if (!link || link.classList.contains('comment-like-count')) return;
  const path = parseInternalLink(link);
  // Set before the check below, so that the referrer is also recorded when a component has already
  // handled the click.
  if (path) postReferrerMgr.setPostReferrer(PostReferrer.PROFILE);
  // Components handle their own links.
  if (event.defaultPrevented) return;
  // Reached for external links only: if warnExternalLink returns true, nothing is opened here and
  // the browser's default is merely cancelled.
  if (!path && !warnExternalLink(link))
    return void openLink({ useDefault: !(App.isNative && App.isIOS) }, event);
  event.preventDefault();
  if (path) NavigationMgr.goTo(path);
}
