/** The list of a user's comments below their profile in the routed generation, with a button for older ones. */
import type { Id } from '~/foundation/server/records';
import { CommentItem } from '~/news/comments/CommentItem';
import { CommentsContext } from '~/news/comments/CommentsContext';
import { useUserComments } from '~/news/queries/newsHooks';
import { StyledLoadMoreButton } from '~/ui/widgets/inputs/StyledLoadMoreButton';
import { Loader } from '~/ui/widgets/spinner/Loader';

const listOptions = { linkProfiles: false, showPostLinks: true };

export function ProfileCommentSection({ userID, emptyText }: { userID: Id; emptyText: string }) {
  const { data, isLoading, isError, canFetchMore, fetchMore } = useUserComments(userID);
  // A new comment can shift the pages, so that one is returned twice.
  const ids = [...new Set(data?.flatMap(page => page.data ?? []).map(({ id }) => id))];
  return (
    <section className="comments-section">
      <h2>{we.i18n.get('profile.comments')}</h2>
      <CommentsContext value={listOptions}>
        {isLoading && <Loader asRelative />}
        {(ids.length > 0 || (!isLoading && !isError)) && (
          <div className="comments-list">
            {ids.map(id => (
              <CommentItem key={id} commentId={id} hideChildComments />
            ))}
            {!ids.length && <p className="blank-slate">{emptyText}</p>}
          </div>
        )}
        {canFetchMore && (
          <StyledLoadMoreButton
            label={we.i18n.get('rendering.comments.load-older')}
            onClick={() => void fetchMore()}
          />
        )}
      </CommentsContext>
    </section>
  );
}
