/** The apps on the launchpad. */
import type { IconRecord, Id } from './common';

export interface LaunchpadApp {
  id: Id;
  title: string;
  link: string;
  image?: IconRecord;
  enforceNewWindow?: boolean;
  usageCount?: number; // for the order "most used"
}
