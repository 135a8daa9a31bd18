/** View model of a comment for all generations: its content and the permitted actions. */

import { App } from '~/foundation/app/App';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment, Id, ImageVariants, User } from '~/foundation/server/records';
import textUtil from '~/ui/util/text';
import uiUtil from '~/ui/util/ui';
import type { Written } from '~/ui/written/writtenContent';
import { getCommentHTML } from './commentText';

/**
 * The author's id is used if the record has no authorID. If both are missing the result is false,
 * so an unknown author is never taken for a user who is not logged in.
 */
export const isOwnComment = ({ author, authorID = author?.id }: Comment): boolean =>
  !!authorID && authorID === we.authMgr.getUser()?.id;

/**
 * Wraps a record without copying or changing it. The getters compute their values on each access,
 * so they follow later changes to the record. Permissions come from two sources: lists of rights
 * for replying and editing, and links in the record for the other actions.
 */
export class CommentModel {
  constructor(readonly data: Comment) {}

  get raw(): Comment {
    return this.data;
  }

  get id(): Id {
    return this.data.id;
  }

  get parentId(): Id {
    return this.data.parentID;
  }

  get postId(): Id {
    return this.data.rootID;
  }

  get author(): User | undefined {
    return this.data.author;
  }

  /**
   * Unlike isOwnComment, this does not fall back to the id in the author record.
   */
  get authorId(): Id | undefined {
    return this.data.authorID;
  }

  get authorName(): string {
    return uiUtil.name(this.author);
  }

  get isOwnComment(): boolean {
    return isOwnComment(this.data);
  }

  /**
   * The total reported with the record, which can be more than the replies loaded so far. Zero if
   * the record has no list of replies.
   */
  get replyCount(): number {
    return this.data.comments?.total ?? 0;
  }

  get hasReplies(): boolean {
    return this.replyCount > 0;
  }

  get isReply(): boolean {
    return this.data.parentType === 'comment';
  }

  get content(): Written {
    return getCommentHTML(this.data.text);
  }

  get image(): ImageVariants | undefined {
    return this.data.image;
  }

  /**
   * Undefined without a date, so callers must be able to leave it out. Months are shortened on
   * mobile.
   */
  get creationDate(): string | undefined {
    const { created } = this.data;
    if (!created) return undefined;
    return textUtil.formatDate(created, { relative: true, shortMonth: App.isMobile });
  }

  /**
   * The presence of the likes record decides, not its total: a comment with 0 likes can still be
   * liked.
   */
  get allowsLikes(): boolean {
    return !!this.data.likes;
  }

  /**
   * Compares strictly, so a missing or non-boolean flag counts as not liked.
   */
  get isLiked(): boolean {
    return this.data.likes?.isLiked === true;
  }

  get likeCount(): number {
    return this.data.likes?.total ?? 0;
  }

  /** URL of the list of people who like the comment. */
  get likesLink(): string {
    return `/content/news/article/${this.postId}/comments/${this.id}/likes`;
  }

  /**
   * These rights belong to the list of replies, not to the comment itself, whose own rights decide
   * on editing.
   */
  get replyRights(): string[] | undefined {
    return this.data.comments?.rights;
  }

  /** Only comments on a post can have replies. */
  get allowsReplies(): boolean {
    // A reply has the parentType "comment", so it gives false even if its rights include CREATE.
    // This keeps threads at two levels.
    return this.data.parentType === 'post' && !!this.replyRights?.includes(AccessRight.CREATE);
  }

  get allowsTranslation(): boolean {
    return linksStore.hasAction(this.data, 'translate');
  }

  get allowsRetranslation(): boolean {
    return linksStore.hasAction(this.data, 'retranslate');
  }

  /**
   * The right alone is not enough: someone else's comment cannot be edited here even if the record
   * grants MODIFY.
   */
  get allowsEditing(): boolean {
    return this.isOwnComment && !!this.data.rights?.includes(AccessRight.MODIFY);
  }

  get allowsPublishing(): boolean {
    return linksStore.hasAction(this.data, 'publish');
  }

  get allowsUnpublishing(): boolean {
    return linksStore.hasAction(this.data, 'unpublish');
  }

  /**
   * Decided by a "delete" link in the record, not by authorship, so it can also be true for other
   * people's comments.
   */
  get allowsDeletion(): boolean {
    return linksStore.hasAction(this.data, 'delete');
  }

  /**
   * A record without the field counts as not published.
   */
  get isPublished(): boolean {
    return this.data.published === true;
  }
}
