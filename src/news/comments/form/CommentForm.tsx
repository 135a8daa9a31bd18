/** The form for a new comment, a reply or an edit. Its content is kept as a draft until it is sent or cancelled. */
import { type SyntheticEvent, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import { styled } from 'styled-components';
import { limitTime } from '~/foundation/server/api/limitTime';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { Comment, ImageVariants } from '~/foundation/server/records';
import { type CommentBody, NewsApi } from '~/foundation/server/rest/NewsApi';
import { isCommentEditable, setEditableComment } from '~/foundation/state/store/comments';
import { addPostComment } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import type { RootState } from '~/foundation/state/store/store';
import { classNames } from '~/ui/util/classNames';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { Button } from '~/ui/widgets/controls/Button';
import { addListedComment, cacheComment, getListedComments, reloadThread } from '../../queries/cacheComments';
import { changePost, reloadCommentCount } from '../../social/postActions';
import { CommentInput } from '../CommentInput';
import { CommentsContext } from '../CommentsContext';
import { getEditableText, getSentText } from '../commentText';
import { createComment } from '../createComment';
import { type Draft, getDraft, saveDraft } from '../drafts';
import { holdInView } from '../holdInView';
import { followComment, sendComment } from '../sendComment';
import { CommentImageUpload } from './CommentImageUpload';

/**
 * Two properties decide the variant: initialData makes it an edit, otherwise parentType tells a
 * comment on a post from a reply.
 */
interface CommentFormProps {
  /** Id of the post or comment that is commented on, or of the comment that is edited. */
  parentId: string;
  /**
   * An edit form passes 'comment' here too, which gives it the higher field, but it does not count
   * as a reply.
   */
  parentType: 'post' | 'comment';
  accessorLink?: HypermediaLink | null;
  placeholder?: string;
  /** The stored comment; makes this an edit form. */
  initialData?: Draft;
  takesFocus?: boolean;
  /** Why the text can no longer be sent. */
  refusal?: string;
}

const newsApi = new NewsApi();

/**
 * The text stays in the input and is read through its ref, while the picture is state. Each change
 * of either goes through keepDraft(). submit() hands the content to sendComment(), and lockWhile()
 * blocks the form until the result is known.
 */
export function CommentForm({
  parentId,
  parentType,
  accessorLink,
  placeholder = '',
  initialData,
  takesFocus,
  refusal,
}: CommentFormProps) {
  const { dispatch, getState } = useStore<RootState>();
  const isEdit = !!initialData;
  // Stored text is converted for editing first. keepDraft() compares with this converted text, not
  // with the stored one.
  const initialText = getEditableText(initialData?.text);
  const isReply = parentType === 'comment' && !isEdit;
  const kind = isEdit ? 'edit' : 'compose';
  // Read only once, at the first rendering. A kept draft has priority over the stored comment. A
  // new comment without a draft starts with undefined.
  const [start] = useState(
    () => getDraft(kind, parentId) ?? (initialData && { ...initialData, text: initialText }),
  );
  // Restored content opens the form at once, otherwise the first focus does. It matters for
  // replies, which are shown as a preview until then.
  const [isOpen, setOpen] = useState(!!start);
  const [image, setImage] = useState(start?.image ?? null);
  const [isLoading, setLoading] = useState(false);
  const form = useRef<HTMLFormElement>(null);
  const input = useRef<CommentInput>(null);
  const user = we.authMgr.getUser();

  // The context can ask for the form of the post to be shown, never for a reply or an edit.
  const isTarget = useContext(CommentsContext).focusTarget === 'create' && parentType === 'post';
  useEffect(() => {
    if (takesFocus) input.current?.focus();
    if (!isTarget) return;
    // The returned function is the cleanup of the effect, so the scrolling ends when the form is
    // removed.
    return holdInView(form.current, () => input.current?.focus());
  }, [isTarget, takesFocus]);

  // Takes the picture as a parameter, because the state still has the previous one while a change
  // is being handled.
  const keepDraft = (image: ImageVariants | null) => {
    const text = input.current?.value ?? '';
    // Back at the start, there is no draft to keep. If the initial text is 'Hello', typing '!'
    // saves 'Hello!', and deleting it again saves undefined. Pictures are compared by the URL of
    // their original.
    const isUnchanged = text === initialText && image?.original?.url === initialData?.image?.original?.url;
    saveDraft(kind, parentId, isUnchanged ? undefined : { text, image });
  };
  const changeImage = (next: ImageVariants | null) => {
    setImage(next);
    // An upload can end after the form was removed. Without its field the text would be read as
    // empty and replace the one in the draft.
    if (input.current) keepDraft(next);
  };
  // Runs on cancel and after a successful save. The draft goes first, otherwise the next edit of
  // this comment would start with it.
  const closeEdit = () => {
    saveDraft(kind, parentId);
    // After a slow save, another comment may be edited by now.
    if (isCommentEditable(getState(), parentId)) dispatch(setEditableComment(parentId, false));
  };

  const clear = () => {
    // The reset brings back a kept draft, so clear the field after it, but before the new count changes the placeholder:
    // the rich-text editor would then keep its text.
    form.current?.reset();
    if (input.current) input.current.value = '';
    setImage(null);
    setOpen(false);
  };
  /** The form contains what is being sent until that has arrived. */
  const lockWhile = async (result: Promise<Comment>) => {
    setLoading(true);
    input.current?.readonly(true);
    // A failure is swallowed here, since submit() reports it. The content then stays in the form,
    // which is unlocked in either case and can be sent again.
    await result.then(isEdit ? closeEdit : clear, () => {});
    input.current?.readonly(false);
    setLoading(false);
  };
  // Connects a newly rendered form to a sending that is still under way for the same parent, so
  // that it is locked and cleared like the form that started it.
  const followSending = useEffectEvent(() => {
    const result = followComment(kind, parentId, isReply);
    if (!result) return;
    void lockWhile(result);
    // Another tab may have sent it.
    if (!isEdit)
      result.then(
        () => reloadThread(parentId, isReply),
        () => {},
      );
  });
  // Runs once, after the first rendering. As an effect event, followSending needs no place among
  // the dependencies.
  useEffect(() => followSending(), []);

  // The list is read before the request, so createComment() knows which comments were there when
  // the sending began.
  const create = (body: CommentBody) => {
    const shown = getListedComments(parentId, isReply);
    return createComment({ parentID: parentId, isReply, body, shown }, () =>
      isReply ? newsApi.createCommentReply(body, parentId) : newsApi.createComment(body, parentId),
    );
  };
  // The cache is updated before the promise resolves, so the comment already has its new text when
  // the edit form closes. If the request fails or takes too long, the cache stays unchanged.
  const update = async (body: CommentBody) => {
    const comment = await limitTime(newsApi.updateComment(body, parentId));
    cacheComment(comment);
    return comment;
  };

  const submit = async (event: SyntheticEvent) => {
    event.preventDefault();
    // The button is disabled in these cases, but the form can be submitted in other ways.
    // isLoading is also true while a picture is uploading, so a comment is not sent without it.
    if (isLoading || refusal) return;
    // Spaces and line breaks alone count as empty, and a picture without text is not enough.
    const text = input.current?.value.trim();
    if (!text) return defaultOnError(we.i18n.get('rendering.comments.compose.submit.error'));
    const body = { text: getSentText(text, initialData?.text), image };
    // The body has the text in the form in which it is sent, the draft has it as it was typed, so
    // that it can be restored into the field.
    const result = sendComment(kind, parentId, { text, image }, () => (isEdit ? update : create)(body));
    // Must come before the handlers below: those of a promise run in the order in which they were
    // added, so the field is cleared before the new count reaches the placeholder.
    const whenUnlocked = lockWhile(result);
    result.then(comment => {
      // update() has already put the edited comment into the cache, and an edit changes no count.
      if (isEdit) return;
      // The count of the post is raised locally for a direct comment. After a reply it is loaded
      // again instead.
      if (!isReply) changePost(comment.rootID, addPostComment({ id: comment.rootID }, queryClient));
      addListedComment(comment);
      if (isReply) void reloadCommentCount(comment.rootID);
    }, defaultOnError);
    // Also continues after a failure. Before this the button is still disabled.
    await whenUnlocked;
    // The button lost the focus while it was disabled.
    if (document.activeElement === document.body) form.current?.focus({ preventScroll: true });
  };

  return (
    <Form
      ref={form}
      tabIndex={-1}
      className={classNames(
        'comment-form',
        parentType === 'post' && 'post-comment-form',
        isReply && !isOpen && 'preview',
        isEdit && 'edit-mode',
        image && 'with-image',
      )}
      onSubmit={submit}
      onInput={() => keepDraft(image)}
    >
      {isReply && user && <UserAvatar user={user} size={27} />}
      <div className="comment-field">
        <CommentInput
          ref={input}
          isReply={parentType === 'comment'}
          placeholder={placeholder}
          aria-label={placeholder || we.i18n.get('rendering.comments.actions.edit')}
          defaultValue={start?.text ?? ''}
          defaultHeight={parentType === 'comment' ? 80 : 60}
          accessorLink={accessorLink}
          onFocus={() => setOpen(true)}
        />
      </div>
      {refusal && (
        <p className="comment-refusal" role="status">
          {refusal}
        </p>
      )}
      <CommentImageUpload
        imageData={image}
        setImageData={changeImage}
        setIsLoading={setLoading}
        disabled={isLoading}
      />
      <Button
        className="save-comment"
        type="submit"
        disabled={isLoading || !!refusal}
        text={isEdit ? we.i18n.get('save') : we.i18n.get('rendering.comments.compose.submit')}
      />
      {isEdit && (
        <Button
          className="cancel-edit"
          type="reset"
          flavor="neutral"
          flavorLight
          text={we.i18n.get('rendering.comments.compose.cancel')}
          onClick={closeEdit}
        />
      )}
    </Form>
  );
}

/**
 * In a form that is 340px wide, the field of a reply has a basis of 300px. The remaining 40px are
 * for the 27px picture of the user and the space next to it.
 */
const Form = styled.form`
  &:focus-visible {
    border-radius: var(--radius-field);
    outline-offset: 4px;
    box-shadow: none;
  }

  /* The field of a reply is next to the user's picture. */
  > * + .comment-field {
    flex: 1 1 calc(100% - 40px);
  }

  &.with-image {
    justify-content: flex-end;
  }
`;
