/**
 * View model of a post for the current and routed generations: texts in the user's language, links, media and permitted
 * actions. It is immutable; a changed post gets a new model. Only `content` is markup, and it is sanitised.
 */

import { getContentLang } from '~/content/getContentLang';
import { App } from '~/foundation/app/App';
import { escapeText, getMarkup, type Markup } from '~/foundation/app/markup';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Channel, Post, PostContents } from '~/foundation/server/records';
import { parseInert } from '~/ui/util/inertHtml';
import { getMediaBoxData, getMediaBoxFragments, mediaBoxFragmentSelector } from '~/ui/util/text/mediaBox';
import type { MediaItem } from '~/ui/util/text/mediaBoxItems';
import { limitText, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';
import { optimizeImages } from '~/ui/util/ui/images/optimize';
import { getShareURL, sanitizeURL } from '~/ui/util/ui/links';
import { cleanUpdate } from '~/ui/written/writtenContent';
import { getAuthorName, isDemoContent } from './author';
import { ChannelModel } from './ChannelModel';
import { NewsContentType, PrimaryMediaLayout } from './contentTypes';
import { getPostPath, withQuery } from './paths';
import { canAcknowledge, canComment, canLike, canShare, isHighlighted } from './postState';

/**
 * Derives what views need from one post record, mostly anew on each access. The type, channel id
 * and media layout come from the post first and then from its channel. An update's markup is split
 * once into text and media, and `content`, `mediaBox` and the cards of the subclass read from that
 * result. Sharing takes its own path from the localised texts, so the shortened titles and teasers
 * of a subclass do not affect it.
 */
const { Articles, Pictures, Updates } = NewsContentType;
/**
 * Applies to the native share sheet; `shareContent` without a length returns the whole text.
 */
const SHARED_TEXT_LENGTH = 200;

/** Data for the system's share sheet. */
export interface ShareInfo {
  url: string;
  /**
   * Subject and text are left out if the address leads somewhere other than the post in this app.
   */
  subject?: string;
  text?: string;
}

/** An update's media are in a separate box at the end of its content. */
function removeMediaBox(html: Markup): Markup {
  // Spares the parsing for markup that cannot contain a box, and returns it unchanged.
  if (!html.includes('media-box')) return html;
  const content = parseInert(html);
  // The query returns a static list, so removing boxes during the loop skips none.
  for (const box of content.querySelectorAll('div.media-box')) box.remove();
  return getMarkup(content);
}

export class PostModel {
  readonly channel?: ChannelModel;
  /**
   * Filled by `splitUpdateContent` on first use, since several getters need the result and each
   * split parses the markup again.
   */
  private updateParts?: { content: Markup; media: MediaItem[] };

  constructor(readonly data: Post) {
    // A channel embedded in the post wins over the lookup by id. If neither yields one, `channel`
    // stays undefined and the getters use their own fallbacks.
    const channel = data.channel ?? (data.channelID ? we.authMgr.getInstallation(data.channelID) : undefined);
    if (channel) this.channel = new ChannelModel(channel as Channel);
  }

  get id() {
    return this.data.id;
  }
  get links() {
    return this.data.links;
  }
  get author() {
    return this.data.author;
  }
  get source() {
    return this.data.source;
  }
  get published() {
    return this.data.published;
  }
  get updated() {
    return this.data.updated;
  }
  get contentType(): NewsContentType | undefined {
    return this.data.contentType ?? this.channel?.contentType;
  }
  get channelId() {
    return this.data.channelID ?? this.channel?.id;
  }

  /**
   * The empty object lets getters destructure texts even if the post has no contents.
   */
  get localization(): PostContents {
    return we.i18n.getContent(this.data.contents) ?? {};
  }
  /** The `lang` attribute of its texts. */
  get lang(): string | undefined {
    return getContentLang(this.data.contents);
  }
  get title(): string {
    return toPlainText(this.localization.title);
  }
  get teaser(): string {
    return toPlainText(this.localization.teaser);
  }
  get imageCaption(): string {
    return toPlainText(this.localization.imageCaption);
  }
  get kicker(): string {
    return toPlainText(this.localization.kicker);
  }
  /**
   * Pictures show their title, which has to be escaped again after decoding: a stored "&lt;img
   * src=x&gt;" becomes "<img src=x>" as plain text and would otherwise turn into a real tag.
   */
  get content(): Markup {
    const { title, content } = this.localization;
    if (this.contentType === Updates) return sanitize(this.splitUpdateContent().content, 'basic');
    return this.contentType === Pictures ? escapeText(toPlainText(title)) : sanitize(content, 'basic');
  }
  get image() {
    return this.localization.image;
  }
  get video() {
    return this.localization.video;
  }
  /**
   * Undefined for other types, whose media stay within their content.
   */
  get mediaBox(): MediaItem[] | undefined {
    return this.contentType === Updates ? this.splitUpdateContent().media : undefined;
  }
  /**
   * A channel model already falls back to "big-first", so the last default matters only for posts
   * without a channel.
   */
  get primaryMediaLayout(): PrimaryMediaLayout {
    return this.data.layout?.primaryMedia ?? this.channel?.primaryMediaLayout ?? PrimaryMediaLayout.BigFirst;
  }
  /** Only cards truncate their text. */
  get shouldRenderReadMore(): boolean {
    return false;
  }

  get isHighlighted(): boolean {
    return isHighlighted(this.data);
  }
  get canAcknowledge(): boolean {
    return canAcknowledge(this.data);
  }
  get hasBadges(): boolean {
    return this.isHighlighted || this.canAcknowledge;
  }
  get isAcknowledged(): boolean {
    // Typed as unknown because the value may be something other than a boolean. Only an explicit
    // false leaves the acknowledgement open; a missing value or "no" counts as given.
    const answer: unknown = this.data.acknowledgements?.isAcknowledged;
    return this.canAcknowledge && (typeof answer === 'boolean' ? answer : true);
  }
  get commentCount(): number {
    return this.data.comments?.total ?? 0;
  }
  get commentsActive(): boolean {
    return canComment(this.data);
  }
  get commentRights(): string[] {
    return this.data.comments?.rights ?? [];
  }
  get likeCount(): number {
    return this.data.likes?.total ?? 0;
  }
  get likesActive(): boolean {
    return canLike(this.data);
  }
  get likedByMe(): boolean {
    return this.data.likes?.isLiked ?? false;
  }
  get isBookmarked(): boolean {
    return linksStore.hasAction(this.data, 'bookmark');
  }
  get canBeBookmarked(): boolean {
    return linksStore.hasAction(this.data, 'create_bookmark');
  }
  /** Link to the people who can see the post. */
  get accessorsHypermedia() {
    return linksStore.getAction(this.data, 'accessors');
  }

  /** Without the current page's query. */
  get path(): string {
    return getPostPath(this.id, this.contentType);
  }
  get link(): string {
    return withQuery(this.path);
  }
  get channelLink(): string | undefined {
    return ChannelModel.getChannelLink(this.channelId, this.contentType);
  }
  get channelTitle(): string {
    return this.channel?.title ?? '';
  }

  get isDemoContent(): boolean {
    return isDemoContent(this.data);
  }
  /** Plain text. Undefined if the channel hides its authors. */
  get authorName(): string | undefined {
    // A post without a channel shows its author, but a channel must have `displayAuthor` set to
    // exactly true. In public mode names are always hidden.
    const isHidden = App.isPublic || (this.channel && this.channel.displayAuthor !== true);
    return isHidden ? undefined : getAuthorName(this.data);
  }
  get authorLink(): string | undefined {
    if (App.getWhitelabelOption('disableProfile')) return undefined;
    // For a deleted user only `authorID` is left, and the link still leads to that profile. The
    // external link is used only if there is no id at all, and it is undefined if sanitising
    // rejects it.
    const id = this.author?.id ?? this.data.authorID;
    return id ? `/profile/${id}` : sanitizeURL(this.source?.externalLink);
  }

  get shareActive(): boolean {
    return canShare(this.data);
  }
  get shareUrl(): string | undefined {
    return this.data.sharingURLs?.default ?? getShareURL(this.data);
  }
  /**
   * Compares by path because a share link puts more in front of it:
   * "/openlink/content/news/article/p" contains "/content/news/article/p". The path has no query,
   * so the current page's query cannot break the match.
   */
  get shareUrlPointsToSelf(): boolean {
    return !!this.shareUrl?.includes(this.path);
  }
  /**
   * Updates are announced by their author. The translated prefix must bring its own trailing
   * space, as the name follows directly.
   */
  get shareSubject(): string {
    return this.contentType === Updates
      ? we.i18n.get('post.title.update.prefix') + getAuthorName(this.data)
      : toPlainText(this.localization.title);
  }
  get shareInfoNative(): ShareInfo | undefined {
    const url = this.shareUrl;
    // A foreign address is returned alone, and without any address there is nothing to share.
    if (!url || !this.shareUrlPointsToSelf) return url ? { url } : undefined;
    return {
      url: getShareURL(this.data) ?? url,
      subject: this.shareSubject,
      text: this.shareContent({ length: SHARED_TEXT_LENGTH }),
    };
  }

  /** The post as plain text, with its media described. */
  shareContent({ length }: { length?: number } = {}): string {
    const text = this.getSharedText();
    // A length of 0 counts as no limit.
    return length ? limitText(text, length) : text;
  }

  /**
   * Articles prefer a teaser and use their content if the teaser is empty as plain text. Updates
   * use their content, or else their title, without the media box. Every other type, including a
   * missing one, shares its title.
   */
  private getSharedText(): string {
    const { feedTeaser, teaser, content, title } = this.localization;
    // Own tags become words first, for example a label in place of an image; only then is the rest
    // reduced to plain text.
    const toWords = (html?: string) =>
      toPlainText(stripTags(html, { cleanWhitespace: true, convertOwnTags: true }));
    if (this.contentType === Articles) return toPlainText(feedTeaser || teaser) || toWords(content);
    return this.contentType === Updates
      ? toWords(removeMediaBox(cleanUpdate(content || title)))
      : toPlainText(title);
  }

  /**
   * Returns the text and media of an update, falling back from content to title to teaser.
   * `content` sanitises the text part afterwards.
   */
  protected splitUpdateContent() {
    if (this.updateParts) return this.updateParts;
    const { content, title, teaser } = this.localization;
    const html = optimizeImages(cleanUpdate(content || title || teaser), this.contentType);
    // Media are collected from the complete markup, before the fragments are removed from the
    // separately parsed copy below.
    const media = getMediaBoxData(getMediaBoxFragments(html), null, true).imageData;
    const text = parseInert(html);
    for (const fragment of text.querySelectorAll(mediaBoxFragmentSelector)) fragment.remove();
    // Removing fragments can leave their surrounding box behind, so boxes are removed as well. A
    // paragraph followed by a box with one image ends up as the paragraph and one media item.
    this.updateParts = { content: removeMediaBox(getMarkup(text)), media };
    return this.updateParts;
  }
}
