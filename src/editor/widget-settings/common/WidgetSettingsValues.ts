/** Settings that all widgets and blocks have: title, and visibility by device and group. */
import { array, boolean, string } from 'yup';
import {
  type DeviceSwitches,
  type GroupChoice,
  GroupVisibilityType,
  joinIds,
  toDeviceVisibility,
} from '~/content/widgets/visibilityValues';

/**
 * Defines the form values shared by the settings dialogs, together with their defaults, validation
 * and conversion for storage. Switches and group options are edited as separate fields, then
 * `toStoredSettings` folds them into one device string and one string of joined ids.
 */
export interface WidgetSettingsValues extends DeviceSwitches, GroupChoice {
  widgetTitle?: string;
}

export type GroupOption = GroupChoice['groupVisibility'][number];

export function getInitialWidgetSettings<Values extends Partial<WidgetSettingsValues>>(
  values: Values,
): Values & WidgetSettingsValues {
  const { ALL, SELECTED } = GroupVisibilityType;
  // Order matters: `values` override the defaults above them, while the type comes last and always
  // follows the groups. One stored group gives SELECTED; an empty or absent list gives ALL.
  return {
    webVisibility: true,
    mobileVisibility: true,
    groupVisibility: [],
    ...values,
    groupVisibilityType: values.groupVisibility?.length ? SELECTED : ALL,
  };
}

export const widgetSettingsSchema = {
  widgetTitle: string(),
  webVisibility: boolean(),
  mobileVisibility: boolean(),
  groupVisibility: array(),
  groupVisibilityType: string().oneOf(Object.values(GroupVisibilityType)),
};

/** Converts the common settings to their stored form. */
export const toStoredSettings = (values: WidgetSettingsValues) => ({
  widgetTitle: values.widgetTitle,
  deviceVisibility: toDeviceVisibility(values),
  groupVisibility: joinIds(values.groupVisibility),
});
