/** The editor's choices in the toolbar: the boxes write them, the reports read them. */
import type { Id } from '~/foundation/server/records';
import type { Calendar } from '~/ui/widgets/inputs/Calendar';
import type { EmbedSource } from './PostSettings';

export type ShareType = 'source' | 'direct' | 'url';

export interface SharingState {
  enabled: boolean;
  type: ShareType | '';
  /** The share URL in use; empty when there is none or the typed one is invalid. */
  url: string;
  /** The typed URL, kept while another type is chosen. */
  oldURL?: string;
}

export interface SchedulingState {
  /** The post's stored value, or a local date text. */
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

/** The options that are a plain switch, each with the post fields that allow and enable it. */
export const switchOptions = {
  comments: { allowed: 'commentingAllowed', field: 'commentingEnabled' },
  likes: { allowed: 'likingAllowed', field: 'likingEnabled' },
  acknowledgement: { allowed: 'acknowledgingAllowed', field: 'acknowledgingEnabled' },
  highlighting: { allowed: 'highlightingAllowed', field: 'highlighted' },
} as const;

export type SwitchOption = keyof typeof switchOptions;

export const switchOptionNames = Object.keys(switchOptions) as SwitchOption[];
