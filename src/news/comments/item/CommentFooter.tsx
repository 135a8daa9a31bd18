/** The footer of a comment: translate, like and reply, and the post it belongs to. */
import { type ReactNode, type SyntheticEvent, useContext, useState } from 'react';
import { useDispatch } from 'react-redux';
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment } from '~/foundation/server/records';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { setReplyableComment } from '~/foundation/state/store/comments';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { cacheComment, changeComment } from '../../queries/cacheComments';
import { noteLikes } from '../../social/ownLikes';
import { showLikes } from '../../social/showLikes';
import type { CommentModel } from '../CommentModel';
import { CommentsContext } from '../CommentsContext';
import { CommentDate } from './CommentDate';
import { ParentPostLine } from './ParentPostLine';

/**
 * Renders the row of controls below a comment, with the rights in CommentModel deciding which of
 * them appear. Translate, like and reply all run through Action, which holds back further clicks
 * until the returned promise settles. Translate and like keep no copy of the result here: they
 * hand the server's answer to cacheComment or changeComment. Reply only sets a flag in the store,
 * which CommentWithReplies reads to open the form.
 */
const newsApi = new NewsApi();

export function CommentFooter({ comment, isReplying }: { comment: CommentModel; isReplying: boolean }) {
  const dispatch = useDispatch();
  const { showPostLinks } = useContext(CommentsContext);
  const { allowsTranslation, allowsRetranslation, allowsLikes } = comment;
  // With an author, the date is shown next to the name.
  const hasDate = !comment.author && !!comment.creationDate;
  // The link disappears once the comment has replies or is being replied to, because
  // CommentWithReplies then shows the thread below the comment, if it was given one.
  const offersReply = comment.allowsReplies && !comment.hasReplies && !isReplying;
  return (
    <div
      className={classNames(
        'comment-footer',
        allowsTranslation && 'with-translating',
        allowsRetranslation && 'with-retranslating',
        allowsLikes && 'with-liking',
        offersReply && 'with-replying',
        comment.creationDate && 'with-date',
        showPostLinks && 'with-parent',
      )}
    >
      {(allowsTranslation || allowsRetranslation) && <Translating comment={comment} />}
      {allowsLikes && <Liking comment={comment} />}
      {offersReply && (
        <div className="comment-replying">
          <Action className="action-reply" onAction={() => dispatch(setReplyableComment(comment.id, true))}>
            {() => we.i18n.get('rendering.comments.actions.replying')}
          </Action>
        </div>
      )}
      {hasDate && <CommentDate comment={comment} />}
      {showPostLinks && <ParentPostLine comment={comment} />}
    </div>
  );
}

interface ActionProps {
  className: string;
  /**
   * Left undefined, it makes React omit aria-pressed, so translate and reply are announced as
   * plain buttons and only like as a toggle.
   */
  isPressed?: boolean;
  /**
   * May return a promise, and the button then stays busy until that promise settles. A plain
   * return value ends the busy state almost at once.
   */
  onAction: () => unknown;
  children: (isBusy: boolean) => ReactNode;
}

/** A button that looks like a link. It ignores clicks while its action is running. */
function Action({ className, isPressed, onAction, children }: ActionProps) {
  // Kept per button, so a running translation does not block the like button of the same comment.
  const [isBusy, setBusy] = useState(false);
  const run = async (event: SyntheticEvent) => {
    // The handler serves clicks and key presses alike. Events that are rejected here return before
    // preventDefault, so the browser still handles a key such as Tab.
    if (!Accessibility.isTriggerEvent(event)) return;
    event.preventDefault();
    event.stopPropagation();
    // Checked after the event has been stopped, so a click on a busy button is swallowed too and
    // does not reach the elements around it.
    if (isBusy) return;
    setBusy(true);
    // Promise.resolve lets an action return a plain value, as the dispatch for a reply does. A
    // rejection ends in defaultOnError and not in this function, so the next line runs and the
    // button becomes usable again.
    await Promise.resolve(onAction()).catch(defaultOnError);
    setBusy(false);
  };
  return (
    // biome-ignore lint/a11y: the same markup as in the hand-built thread, whose style sheet it shares.
    <a
      role="button"
      tabIndex={0}
      className={classNames(className, isBusy && 'disabled', App.isTouchDevice && 'clickable')}
      aria-pressed={isPressed}
      aria-busy={isBusy}
      {...{ onClick: run, onKeyDown: run }}
    >
      {children(isBusy)}
    </a>
  );
}

function Translating({ comment }: { comment: CommentModel }) {
  // Retranslation wins if both are allowed. The kind also selects the link action, the class names
  // and the label, so these four have to exist for both values.
  const kind = comment.allowsRetranslation ? 'retranslate' : 'translate';
  // The action gets the raw record, not the model. If the request fails, cacheComment is not
  // reached: the cached comment stays as it was and Action reports the error.
  const change = async () => cacheComment(await linksStore.performActionPromise<Comment>(comment.raw, kind));
  return (
    <div className={kind === 'translate' ? 'comment-translating' : 'comment-retranslating'}>
      <Action className={`action-${kind}`} onAction={change}>
        {isBusy => (
          <>
            {isBusy ? (
              <Loader asRelative spinOptions={{ width: 1, radius: 3, length: 2, lines: 9, color: '#aaa' }} />
            ) : (
              <Icon char={IconChar.world} className="we-icon-W" />
            )}
            {we.i18n.get(`rendering.comments.actions.${kind}`)}
          </>
        )}
      </Action>
    </div>
  );
}

function Liking({ comment: { id, isLiked, likeCount, likesLink } }: { comment: CommentModel }) {
  const toggle = async () => {
    // The new state is the opposite of the one last rendered: with isLiked false, true is sent.
    // Nothing changes on screen before the server has answered, and Action keeps a second click
    // from sending the same value again meanwhile.
    const likes = await newsApi.setCommentLiked(id, !isLiked);
    noteLikes(id, likes);
    changeComment(id, { likes });
  };
  const showPeople = (event: SyntheticEvent) => {
    // Accepted events open the list of people in place of the page in href. The others keep their
    // default behaviour, which includes following the link.
    if (!Accessibility.isTriggerEvent(event)) return;
    event.preventDefault();
    event.stopPropagation();
    postReferrerMgr.setPostReferrer(PostReferrer.COMMENTS);
    showLikes('commentLikes', id, likesLink);
  };
  return (
    <div className="comment-liking">
      <Action className={isLiked ? 'action-unlike' : 'action-like'} isPressed={isLiked} onAction={toggle}>
        {() => we.i18n.get('rendering.comments.actions.liking.like')}
      </Action>
      {likeCount > 0 && (
        <>
          {' · '}
          <a
            className="comment-like-count internal-link clickable"
            href={likesLink}
            onClick={showPeople}
            onKeyDown={showPeople}
          >
            <Icon char={we.i18n.get(isLiked ? 'icon.like.active' : 'icon.like')} />
            <span
              className="count"
              role="img"
              aria-label={`${we.i18n.get('userList.likes.dialog.title')}: ${likeCount}`}
            >
              {likeCount}
            </span>
          </a>
        </>
      )}
    </div>
  );
}
