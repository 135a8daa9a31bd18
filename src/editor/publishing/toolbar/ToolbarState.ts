/** The user's choices in the toolbar. The boxes write them, and `reports.ts` reads them. */
import type { Id } from '~/foundation/server/records';
import type { Calendar } from '~/ui/widgets/inputs/Calendar';
import type { EmbedSource } from './PostSettings';

export type ShareType = 'source' | 'direct' | 'url';

export interface SharingState {
  enabled: boolean;
  type: ShareType | '';
  /** The current share URL; empty if there is none or if it is invalid. */
  url: string;
  /** The typed URL, kept while another type is selected. */
  oldURL?: string;
}

export interface SchedulingState {
  /** The post's stored value, or a local date as text. */
  publish?: string;
  publishEnabled?: boolean;
  publishCal?: Calendar;
  publishTimeInput?: HTMLInputElement;
  unpublish?: string;
  unpublishEnabled?: boolean;
  unpublishCal?: Calendar;
  unpublishTimeInput?: HTMLInputElement;
}

export interface ToolbarState {
  campaign?: { campaignId: Id | null };
  scheduling?: SchedulingState;
  notifications?: { push?: boolean; email?: boolean };
  comments?: { enabled: boolean };
  likes?: { enabled: boolean };
  acknowledgement?: { enabled: boolean };
  highlighting?: { enabled: boolean };
  sharing?: SharingState;
  embedSource?: EmbedSource;
}

/** Options with a simple switch, and the post fields that allow and enable them. */
export const switchOptions = {
  comments: { allowed: 'commentingAllowed', field: 'commentingEnabled' },
  likes: { allowed: 'likingAllowed', field: 'likingEnabled' },
  acknowledgement: { allowed: 'acknowledgingAllowed', field: 'acknowledgingEnabled' },
  highlighting: { allowed: 'highlightingAllowed', field: 'highlighted' },
} as const;

export type SwitchOption = keyof typeof switchOptions;

export const switchOptionNames = Object.keys(switchOptions) as SwitchOption[];
