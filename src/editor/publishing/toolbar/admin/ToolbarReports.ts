/** The reports that boxes ask of their toolbar. Undefined means an invalid date, which has been shown. */
import type { PostSettings, PushSetting, SchedulingSettings } from '../PostSettings';

export interface ToolbarReports {
  getSettings(): PostSettings | undefined;
  getSchedulingSettings(): SchedulingSettings | undefined;
  getPushSettings(): PushSetting;
}
