/** A post as a card of the newer lists shows it: the texts and media meant for lists, and a short teaser. */
import { App } from '~/foundation/app/App';
import type { Post } from '~/foundation/server/records';
import { limitStringLength, limitText, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { NewsContentType, PrimaryMediaLayout } from './contentTypes';
import { PostModel } from './PostModel';
import { holdsMedia } from './postState';

const { Pictures, Updates } = NewsContentType;

export class FeedPostModel extends PostModel {
  readonly teaserLength: number;

  constructor(data: Post) {
    super(data);
    this.teaserLength = App.isCompact && data.contentType !== Updates ? 150 : 300;
  }

  override get title(): string {
    const { feedTitle, title } = this.localization;
    return toPlainText(feedTitle || title);
  }
  override get teaser(): string {
    const shorten = this.contentType === Updates ? limitStringLength : limitText;
    return shorten(this.getStrippedTeaser(), this.teaserLength);
  }
  override get image() {
    return this.localization.feedImage ?? this.localization.image;
  }
  override get video() {
    return this.localization.feedVideo ?? this.localization.video;
  }

  /** `index` is the card's place in its list. */
  shouldUseBigFeedMedia(index: number): boolean {
    const layout = this.primaryMediaLayout;
    const isBig =
      layout === PrimaryMediaLayout.Big || (layout === PrimaryMediaLayout.BigFirst && index === 0);
    return isBig || this.contentType === Pictures;
  }

  /** Whether the post has more to read or see than its card. */
  override get shouldRenderReadMore(): boolean {
    if (App.isTouchDevice) return false;
    const { feedTeaser, teaser, content } = this.localization;
    const isUpdate = this.contentType === Updates;
    if (!isUpdate && (feedTeaser || teaser)) return !!content;
    return this.getStrippedTeaser().length > this.teaserLength || (!isUpdate && holdsMedia(content));
  }

  /** Text; updates keep the markup inside their lines. */
  private getStrippedTeaser(): string {
    const { feedTitle, title, feedTeaser, teaser, content } = this.localization;
    if (this.contentType === Updates)
      return stripTags(this.splitUpdateContent().content, { convertOwnTags: true, keepOtherTags: true });
    if (this.contentType === Pictures) return toPlainText(feedTitle || title);
    return (
      toPlainText(feedTeaser || teaser) ||
      toPlainText(stripTags(content, { cleanWhitespace: true, convertOwnTags: true }))
    );
  }
}
