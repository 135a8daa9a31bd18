/** The header of the post page: back button and, for editors, links to the editor and the statistics. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Post } from '~/foundation/server/records';
import { openStatistics } from '~/navigation/routed/openEditor';
import type { HeaderButton, HeaderButtonElement } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import { createAppLink, createIcon, createTextEl } from '~/ui/util/elements';
import { getAdminLink } from '~/ui/util/ui/admin/adminLink';
import { Button } from '~/ui/widgets/controls/Button';
import { getPostPath } from '../../models/paths';
import type { BasePostPage } from '../BasePostPage';
import type { LegacyPostPage } from '../LegacyPostPage';
import { renderBookmark } from './actions';

export type PostHeaderButton = HeaderButtonElement;

/**
 * In characters. A label of exactly 12 still fits; one of 13 is replaced by the short text.
 */
const LONGEST_ON_PHONE = 12;
const { MODIFY, CONTENT, ACCESS_ADMIN } = AccessRight;

/**
 * Keeps the first general button in front and puts the post's own ones before the rest: [back, a,
 * b] with statistics and edit links becomes [back, statistics, edit, a, b].
 */
export function getPostButtons(page: LegacyPostPage): (HeaderButton | null)[] {
  // The page is reused for other posts. A link left from the last one would be shown again, and an
  // old edit link would also suppress the bookmark button.
  page.adminLink = page.statsLink = page.bookmarkLink = null;
  const [back, ...buttons] = page._getHeaderButtons(true);
  const { post } = page;
  if (!App.isPublic && post && !post.short) {
    if (!page.isCollection) addEditorButtons(page, post);
    // Runs after the editor buttons, because on mobile the bookmark button is only added if there
    // is no edit link.
    if (App.isMobile && !page.adminLink && !we.authMgr.hasFlag(FeatureFlag.NO_BOOKMARKING))
      page.bookmarkLink = createBookmarkButton(page);
  }
  const own = [page.statsLink, page.adminLink, page.bookmarkLink].filter(button => !!button);
  return [back, ...own, ...buttons];
}

/**
 * Both links need the right to modify the post; statistics also need the content right in its
 * channel. The edit link is created first, because the statistics link reads `page.adminLink` to
 * choose its position.
 */
export function addEditorButtons(page: BasePostPage, post: Post) {
  if (!we.authMgr.hasRight(MODIFY, post.rights ?? [])) return;
  // In a browser on iOS, editing needs the preview flag. The statistics link does not depend on
  // this.
  const mayEditHere = !App.isIOS || App.isNative || we.authMgr.hasFlag(FeatureFlag.PREVIEW);
  if (mayEditHere) page.adminLink = createEditLink(page, post);
  if (we.authMgr.hasRight(CONTENT, post.channel?.rights ?? []))
    page.statsLink = createStatisticsLink(page, post);
}

function createEditLink({ id, type, _asOverlay }: BasePostPage, post: Post): PostHeaderButton | null {
  const { get } = we.i18n;
  const link = `/admin/plugin/news/${post.channel?.id}/${post.id}/edit`;
  const text = get('post.admin-link');
  const long = get(`post.admin-link.long.${type || 'post'}`);
  // Only compact mobile windows shorten the label; elsewhere the long one is used whatever its
  // length.
  const isTooLong = App.isMobile && App.isCompact && long.length > LONGEST_ON_PHONE;
  // Decides only whether the link to the full editor is passed on, not whether there is an edit
  // link.
  const mayAdminister =
    we.authMgr.hasRight(ACCESS_ADMIN) && we.authMgr.hasRight(CONTENT, post.channel?.rights ?? []);
  const button = getAdminLink({
    asOverlay: !!_asOverlay,
    link,
    text,
    textLong: isTooLong ? text : long,
    side: App.isMobile ? 'right' : 'left',
    asButton: App.isMobile,
    fullEditorLink: mayAdminister ? link : undefined,
    postID: post.id,
    contentType: 'post',
    postData: post,
    callbackPageID: id,
    trackingEvent: 'edit article (client)',
    trackingData: { article: post.id, channel: post.channel?.id, action: 'start' },
  });
  // Turns undefined into null, the value that `getPostButtons` uses for a button that is not
  // there.
  return button ?? null;
}

/**
 * Builds the same button twice: as a DOM link and as a component. Changes to label, icon or action
 * must be made in both.
 */
function createStatisticsLink({ type, adminLink }: BasePostPage, post: Post): PostHeaderButton {
  const text = we.i18n.get('post.statistics-link');
  const link = createAppLink(`${getPostPath(post.id, type)}/statistics`, 'statistics-link');
  if (App.isMobile) {
    // `right-2` is added when there is an edit link, so that the two buttons have different
    // position classes.
    const classes = `we-icon right${adminLink ? ' right-2' : ''}`;
    createTextEl('button', classes, IconChar.statistics, { type: 'button', 'aria-label': text }, link);
  } else link.append(createIcon(IconChar.statistics), ' ', text);
  const component = (
    <Button
      className="header-button statistics-link"
      char={IconChar.statistics}
      label={text}
      text={App.isMobile ? undefined : text}
      onClick={event => openStatistics(post.id, event)}
    />
  );
  // `Object.assign` returns the link itself, so the result is still a DOM element and merely
  // carries the component and its position.
  return Object.assign(link, { component, position: 'right' as const });
}

/**
 * Must run after `addEditorButtons`, because the position class depends on `statsLink`.
 */
function createBookmarkButton({ post, statsLink }: LegacyPostPage): HTMLElement {
  const classes = `action-bookmark icon-only we-icon right${statsLink ? ' right-2' : ''}`;
  const label = we.i18n.get('post.bookmark.action');
  const button = domUtil.createEl('button', classes, null, { type: 'button', 'aria-label': label });
  renderBookmark(button, post);
  return button;
}

/** Adds event handlers to the header once it is in the page. */
export function listenToHeader(page: LegacyPostPage) {
  // The bookmark button gets its own listener, while statistics clicks are caught on the header
  // and go through the same handler as links in the post.
  const { header, bookmarkLink } = page;
  header?.classList.toggle('collection', page.isCollection);
  bookmarkLink?.addEventListener('click', event => page._onClickActions(event));
  if (header) domUtil.on(header, 'click', '.statistics-link', event => page._onClickLink(event));
}
