/** A news channel as the newer screens show it. */
import { AccessRight } from '../../foundation/server/links/AccessRight';
import type { Channel } from '../../foundation/server/records';
import { getChannelTitle } from '../../ui/util/ui/admin/newPost';

export class ChannelModel {
  constructor(readonly data: Channel) {}

  get id(): string {
    return this.data.id;
  }

  /** As plain text. */
  get title(): string {
    return getChannelTitle(this.data);
  }

  /** Where the administration writes a new post. */
  get adminLink(): string | undefined {
    return this.allowsFullEdit ? `/admin/plugin/news/${this.id}/new` : undefined;
  }

  get allowsContribution(): boolean {
    return we.authMgr.hasRight(AccessRight.CONTRIBUTE, this.data.rights);
  }

  get allowsManagement(): boolean {
    return we.authMgr.hasRight(AccessRight.CONTENT, this.data.rights);
  }

  get allowsFullEdit(): boolean {
    return we.authMgr.hasRight(AccessRight.ACCESS_ADMIN) && this.allowsManagement;
  }
}
