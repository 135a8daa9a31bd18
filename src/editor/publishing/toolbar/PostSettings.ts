/** The settings that the toolbar passes to the page that saves the post. */
import type { Id, Timestamp } from '~/foundation/server/records';

export type PushSetting = '' | 'push' | 'email' | 'push, email';

/** The web page from which the post's text was imported. */
export interface EmbedSource {
  name?: string;
  externalLink?: string;
}

export interface SchedulingSettings {
  /** True publishes now. */
  publish?: true | Timestamp;
  unpublish?: Timestamp;
}

interface CommonSettings {
  commentingEnabled?: boolean;
  likingEnabled?: boolean;
  acknowledgingEnabled?: boolean;
  sharingEnabled?: boolean;
  highlighted?: boolean;
  source?: EmbedSource;
  campaignId?: Id | null;
}

export interface PostSettings extends CommonSettings {
  /** true publishes now, false unpublishes, null cancels the schedule. */
  publish?: boolean | Timestamp | null;
  unpublish?: Timestamp | null;
  push: PushSetting;
  sharingURL?: string;
}

/** Contains only changes, with the names of the save request. */
export interface PostSettingsUpdate extends CommonSettings {
  publish?: boolean | Timestamp;
  unpublish?: Timestamp;
  push?: PushSetting;
  /** JSON in the form `{ default: url }`. */
  sharingURLs?: string;
}
