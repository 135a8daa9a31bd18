/**
 * Functions with which boxes read the toolbar's settings. They return undefined if a date is invalid, after showing an
 * error.
 */
import type { PostSettings, PushSetting, SchedulingSettings } from '../PostSettings';

export interface ToolbarReports {
  getSettings(): PostSettings | undefined;
  getSchedulingSettings(): SchedulingSettings | undefined;
  getPushSettings(): PushSetting;
}
