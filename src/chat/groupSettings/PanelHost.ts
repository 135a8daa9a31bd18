/** What the sections of the group settings need of their panel. */
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { MemberChange, MemberChangeCallback } from '../pickers/Contacts';

export interface PanelHost {
  /** Does nothing once the panel is disposed. */
  reportError(error: ApiError): void;
  changeMemberCallback(
    id: string,
    change: MemberChange,
    done: MemberChangeCallback,
    skipConfirm?: boolean,
  ): void;
  /** Asks first. */
  exit(action: 'leave' | 'delete'): void;
  /** Somebody became or ceased to be an administrator. */
  onRightsChanged(): void;
}
