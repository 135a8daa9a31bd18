/** View model of a post for current and routed lists, and for slides: short texts and list-size media. */
import { App } from '~/foundation/app/App';
import type { Post } from '~/foundation/server/records';
import { limitStringLength, limitText, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { NewsContentType, PrimaryMediaLayout } from './contentTypes';
import { PostModel } from './PostModel';
import { holdsMedia } from './postState';

const { Pictures, Updates } = NewsContentType;
/** Longer titles would push everything else out of the list. */
const MAX_TITLE = 225;

export class FeedPostModel extends PostModel {
  readonly teaserLength: number;

  constructor(data: Post) {
    super(data);
    this.teaserLength = App.isCompact && data.contentType !== Updates ? 150 : 300;
  }

  override get title(): string {
    const { feedTitle, title } = this.localization;
    return limitText(toPlainText(feedTitle || title), MAX_TITLE);
  }
  override get kicker(): string {
    return limitText(super.kicker, MAX_TITLE);
  }
  override get teaser(): string {
    return this.contentType === Updates
      ? limitStringLength(this.getUpdateText(), this.teaserLength)
      : limitText(this.getStrippedTeaser(), this.teaserLength);
  }
  override get image() {
    return this.localization.feedImage ?? this.localization.image;
  }
  override get video() {
    return this.localization.feedVideo ?? this.localization.video;
  }

  /** `index` is the card's index in its list. */
  shouldUseBigFeedMedia(index: number): boolean {
    const layout = this.primaryMediaLayout;
    const isBig =
      layout === PrimaryMediaLayout.Big || (layout === PrimaryMediaLayout.BigFirst && index === 0);
    return isBig || this.contentType === Pictures;
  }

  /** Whether the post contains more than its card shows. */
  override get shouldRenderReadMore(): boolean {
    if (App.isTouchDevice) return false;
    const { feedTeaser, teaser, content } = this.localization;
    const isUpdate = this.contentType === Updates;
    if (!isUpdate && (feedTeaser || teaser)) return !!content;
    return this.getStrippedTeaser().length > this.teaserLength || (!isUpdate && holdsMedia(content));
  }

  private getUpdateText() {
    return stripTags(this.splitUpdateContent().content, { convertOwnTags: true, keepOtherTags: true });
  }

  /** Plain text, except for updates, which keep inline markup. */
  private getStrippedTeaser(): string {
    const { feedTitle, title, feedTeaser, teaser, content } = this.localization;
    if (this.contentType === Updates) return this.getUpdateText();
    if (this.contentType === Pictures) return toPlainText(feedTitle || title);
    return (
      toPlainText(feedTeaser || teaser) ||
      toPlainText(stripTags(content, { cleanWhitespace: true, convertOwnTags: true }))
    );
  }
}
