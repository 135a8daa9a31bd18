/** View model of a journey's post. */
import type { JourneyPost as JourneyPostRecord } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';

export class JourneyPost {
  readonly id: string;
  /** Plain text. */
  readonly title: string;
  readonly content: string;
  readonly receivedAt?: string;
  /** Also true for a post that has not been delivered yet. */
  readonly isPreview: boolean;

  static getLink(id: string, isPreview = false): string {
    return `/content/journeys/posts/${id}${isPreview ? '/preview' : ''}`;
  }

  constructor({ postId, title, content, receivedAt }: JourneyPostRecord, isPreview = false) {
    this.id = postId;
    this.title = toPlainText(title);
    this.content = sanitize(content ?? '', 'basic');
    this.receivedAt = receivedAt;
    this.isPreview = isPreview || !receivedAt;
  }

  get link(): string {
    return JourneyPost.getLink(this.id);
  }
}
