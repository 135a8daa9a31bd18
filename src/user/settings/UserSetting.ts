/**
 * One of the user's settings on the server. Its requests follow each other, so that the last choice wins, and go on
 * after the page has closed.
 */
import { ClientErrorType } from '~/foundation/server/api/ApiError';
import type { UserConfig } from '~/foundation/server/records';
import { defaultOnError } from '~/ui/util/ui/feedback';

export class UserSetting<K extends 'chatOptOut' | 'notificationSettings' | 'preventTracking'> {
  /** What the user has chosen, until it is saved. */
  private chosen?: { value: UserConfig[K] };
  private isSending = false;

  constructor(
    private readonly key: K,
    /** Not called for choices that were changed again meanwhile. */
    private readonly onSaved: () => void,
    /** The saved value applies again. */
    private readonly onFailed: () => void,
  ) {}

  get isChanging() {
    return !!this.chosen;
  }

  get value(): UserConfig[K] {
    return this.chosen ? this.chosen.value : we.authMgr.getUser()?.config?.[this.key];
  }

  save(value: UserConfig[K]) {
    this.chosen = { value };
    if (!this.isSending) this.send();
  }

  private send(isRepeated = false) {
    const { chosen } = this;
    this.isSending = true;
    we.api
      .updateUserConfig({ [this.key]: chosen?.value })
      .always(() => {
        this.isSending = false;
      })
      .done(() => {
        if (this.chosen !== chosen) return this.send();
        this.chosen = undefined;
        this.onSaved();
      })
      .fail(error => {
        // The backend may have saved the choice, which must then not be shown as reverted.
        if (!isRepeated && error.type === ClientErrorType.badConnection) return this.send(true);
        this.chosen = undefined;
        defaultOnError(error);
        this.onFailed();
      });
  }
}
