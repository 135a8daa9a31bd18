/** The inbox of notifications. */
import type { NotificationInbox } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';
import type { QueryParams } from './RequestBuilder';

/**
 * Fetches the notification inbox and reports what the user has done with it by posting receipts. A
 * receipt for the inbox as a whole goes to a shared path, one for a single notification to a path
 * with its id.
 */
enum ReceiptType {
  Seen = 'seen',
  Read = 'read',
  Unread = 'unread',
}

export class NotificationsApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/notifications' });
  }

  async inbox(queryParams?: QueryParams) {
    return this.get<NotificationInbox>({ endpoint: '/inbox', queryParams });
  }

  async markAsSeen(newestId: string) {
    // One receipt covers the inbox and names the newest notification in the body, instead of one
    // request per notification.
    return this.sendInboxReceipts({ type: ReceiptType.Seen, newestId });
  }

  async sendInboxReceipts(body: { type: ReceiptType; newestId?: string }) {
    return this.post<null>({ endpoint: '/inbox/receipts', body });
  }

  async markAsRead(id: string) {
    return this.post<null>({ endpoint: path`/inbox/${id}/receipts`, body: { type: ReceiptType.Read } });
  }

  async markAsUnread(id: string) {
    return this.post<null>({ endpoint: path`/inbox/${id}/receipts`, body: { type: ReceiptType.Unread } });
  }
}

/**
 * Created once on import and shared by its importers.
 */
export const notificationsApi = new NotificationsApi();
