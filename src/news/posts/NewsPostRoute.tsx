/** Route of a post with its comments. */
import { useEffect } from 'react';
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { Post } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { HomeNotice } from '~/navigation/routed/HomeNotice';
import { matchPath, type PathPattern } from '~/navigation/routed/matchRoute';
import { NotFoundRoute } from '~/navigation/routed/NotFoundRoute';
import { PageLoading } from '~/navigation/routed/PageLoading';
import {
  usePageClasses,
  usePageIdentity,
  usePageRefresh,
  useRouteLocation,
} from '~/navigation/routed/RoutePageContext';
import { RoutePageHeader } from '~/navigation/routed/RoutePageHeader';
import { useAdminHeaderButtons } from '~/navigation/routed/useAdminHeaderButtons';
import { toPlainText } from '~/ui/util/text/plainText';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { usePost, usePostComments } from '../queries/newsHooks';
import { hasComments, isCommentBegun, PostCommentsSection } from './PostCommentsSection';
import { PostDetail } from './PostDetail';
import { useAppVisibility } from './useAppVisibility';
import '../feed/renderer/feed.css';
import './postView/post.css';

/**
 * Turns a news URL into a page with a post and, where the user may see them, its comments. The
 * path yields the post's id and possibly a comment to scroll to. One query loads the post, whose
 * record decides whether the comments are wanted, and a second one loads these. The two depend on
 * each other: a refresh renews both, and comments that are gone cause the post to be fetched
 * again. The outcome selects a notice for a deleted post, a not-found page, the content or a
 * loading state.
 */
const postPath: PathPattern = ['content', 'news', ['type'], ['id']];

/** Returns what the URL wants to scroll to: the comments ("stream"), the form for a new one, or a comment's id. */
function getFocusTarget(path: string): string | undefined {
  // A path that ends in 'comments/c7' gives 'c7', one that ends in 'comments' gives 'stream', and
  // the path of the post alone gives undefined.
  const comment = matchPath(path, [...postPath, 'comments', ['target']]);
  if (comment) return comment.target;
  return matchPath(path, [...postPath, 'comments']) ? 'stream' : undefined;
}

function getTitle(post?: Post): string {
  if (!post?.contents) return '';
  const { get, getContent } = we.i18n;
  // Content types are plurals, and cutting off the last letter gives the key: 'updates' leads to
  // 'post.title.update'.
  const kind = get(`post.title.${post.contentType.slice(0, -1)}`);
  const title = toPlainText(getContent(post.contents)?.title);
  // The kind stands alone on mobile devices, for updates and where no title is left as plain text.
  if (App.isMobile || post.contentType === 'updates' || !title) return kind;
  return kind + get('post.title.collection.separator') + title;
}

export function NewsPostRoute() {
  const { path, parameters } = useRouteLocation();
  const { id = '' } = parameters;
  const { data: post, error, refetch } = usePost(id);
  const isCommented = hasComments(post);
  const comments = usePostComments(id, isCommented);
  const refresh = async () => {
    // The post is awaited first because the new record may allow comments, whereas isCommented
    // still holds the value of the last rendering.
    const { data } = await refetch();
    // After comments have been switched on again, begun replies may be sent.
    if (isCommented || hasComments(data)) await comments.refetch();
  };
  // A cached post may have been deleted meanwhile.
  const areCommentsGone = isGone(comments.error);
  // The comments can report the loss before the post does. Fetching the post again gives its own
  // query the error that the checks below need.
  useEffect(() => {
    if (areCommentsGone) void refetch();
  }, [areCommentsGone, refetch]);
  // The app also reloads on resume, when server or session may be unavailable. A loaded post then stays.
  const hasFailed = !!error && (!post || (isGone(error) && !isCommentBegun(post)));
  const focusTarget = getFocusTarget(path);

  usePageIdentity({ id: 'news', scrollToComments: !!focusTarget });
  usePageRefresh(refresh);
  useAppVisibility('resume', refresh);
  // The classes are dropped with a failure, so the notices are not styled like a post.
  usePageClasses(['feed-post-page', post && `post-${post.id}`], !hasFailed);
  const sides = useAdminHeaderButtons('post', post?.channelID, post?.id);
  // Waits for the record, from which the channel is taken.
  useEffect(() => {
    if (!post) return;
    const source = postReferrerMgr.postReferrer;
    const properties = { article: post.id, channel: post.channel?.id, source };
    ActivityTracker.trackActivity(ActivityTracker.EVENTS.SHOW_ARTICLE, properties);
  }, [post]);

  // Must be tested before the general failure, which would otherwise cover this case, too. Without
  // a post, the title is empty.
  if (hasFailed && isGone(error) && !App.isPublic)
    return <HomeNotice pluginId="news" title={getTitle()} text={we.i18n.get('post.gone')} />;
  if (hasFailed) return <NotFoundRoute pluginId="news" refresh={refresh} />;
  return (
    <>
      <RoutePageHeader title={getTitle(post)} {...sides} />
      {post ? (
        <PageContent pluginId="newsPost" trackRenderTime onPullToRefresh={refresh}>
          <div className="feed-styling feed-type-postView">
            <PostDetail data={post} />
            {(isCommented || isCommentBegun(post)) && (
              <PostCommentsSection postId={post.id} focusTarget={focusTarget} />
            )}
          </div>
        </PageContent>
      ) : (
        <PageLoading pluginId="news" />
      )}
    </>
  );
}
