/** View model of a news channel for the current and routed generations. */
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Channel, Id } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { PrimaryMediaLayout } from './contentTypes';
import { getChannelPath, withQuery } from './paths';

/**
 * Wraps a channel record and derives its texts, links and permissions anew on each access, keeping
 * no state besides the record. Optional settings get a fallback here, so callers need no null
 * checks for title or layout. Permission getters pass the channel's own rights to the session's
 * rights check.
 */
export class ChannelModel {
  constructor(readonly data: Channel) {}

  /**
   * Without an id there is no link. A missing or empty type becomes "posts", so id "c" alone gives
   * /content/news/archive/c/posts/0 plus the current query.
   */
  static getChannelLink(id?: Id | null, type?: string | null, offset = 0): string | undefined {
    return id ? withQuery(getChannelPath(id, type || 'posts', offset)) : undefined;
  }

  get raw() {
    return this.data;
  }

  get id(): Id {
    return this.data.id;
  }

  get contentType() {
    return this.data.contentType;
  }

  get articles() {
    return this.data.articles;
  }

  get displayAuthor() {
    return this.data.displayAuthor;
  }

  get localization() {
    return we.i18n.getContent(this.data.config?.localization);
  }

  get title(): string {
    return toPlainText(this.localization?.title);
  }

  get link(): string | undefined {
    return ChannelModel.getChannelLink(this.id, this.contentType);
  }

  /** Link to the administration's editor for a new post. */
  get adminLink(): string | undefined {
    return this.allowsFullEdit ? `/admin/plugin/news/${this.id}/new` : undefined;
  }

  get primaryMediaLayout(): PrimaryMediaLayout {
    return this.data.layout?.primaryMedia ?? PrimaryMediaLayout.BigFirst;
  }

  get allowsContribution(): boolean {
    return we.authMgr.hasRight(AccessRight.CONTRIBUTE, this.data.rights);
  }

  get allowsManagement(): boolean {
    return we.authMgr.hasRight(AccessRight.CONTENT, this.data.rights);
  }

  /**
   * Needs two rights: admin access, checked without the channel's rights, and content management,
   * checked with them.
   */
  get allowsFullEdit(): boolean {
    return we.authMgr.hasRight(AccessRight.ACCESS_ADMIN) && this.allowsManagement;
  }
}
