/** The functions of the group settings' panel that its sections use. */
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { MemberChange, MemberChangeCallback } from '../pickers/Contacts';

export interface PanelHost {
  /** Does nothing if the panel has been disposed. */
  reportError(error: ApiError): void;
  changeMemberCallback(
    id: string,
    change: MemberChange,
    done: MemberChangeCallback,
    skipConfirm?: boolean,
  ): void;
  /** Asks for confirmation first. */
  exit(action: 'leave' | 'delete'): void;
  /** Called when a participant has become or is no longer an administrator. */
  onRightsChanged(): void;
}
