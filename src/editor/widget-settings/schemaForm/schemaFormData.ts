/** Converts a block's stored settings to the data of the schema-driven form and back. */
import type { RJSFSchema } from '@rjsf/utils';
import type { ExternalBlockConfig } from '~/content/blocks/external/blockConfig';
import {
  type DeviceSwitches,
  fromDeviceVisibility,
  GroupVisibilityType,
  joinIds,
  parseGroupVisibility,
  toDeviceVisibility,
} from '~/content/widgets/visibilityValues';
import { coerceTypes } from './coerceTypes';
import { CommonFormField } from './commonSchema';

const { Title, DeviceVisibility, GroupVisibilityCheck, GroupVisibilityList } = CommonFormField;

export interface StoredBlockSettings {
  title?: string;
  deviceVisibility?: string;
  groupVisibilityOnlyIf?: string;
  /** The block's own properties. */
  widgetAttributes?: ExternalBlockConfig;
}

export async function toFormData(
  stored: StoredBlockSettings,
  schema: RJSFSchema,
): Promise<ExternalBlockConfig> {
  // One stored text holds both the type of visibility and the groups, so it is split here and
  // joined again in toSubmitResult.
  const { groupVisibilityType, groupVisibility } = await parseGroupVisibility(stored.groupVisibilityOnlyIf);
  // The block's own properties come last and therefore win over a common setting of the same name,
  // as in withCommonSchema. They are cloned, so the form's data shares no nested lists or objects
  // with the stored settings.
  const data = {
    [Title]: stored.title,
    [DeviceVisibility]: fromDeviceVisibility(stored.deviceVisibility),
    [GroupVisibilityList]: groupVisibility.map(({ id, label }) => ({ value: id, label, type: 'group' })),
    [GroupVisibilityCheck]: groupVisibilityType,
    ...structuredClone(stored.widgetAttributes),
  };
  try {
    return coerceTypes(data, schema) as ExternalBlockConfig;
  } catch {
    // The form itself reports an invalid schema.
    return data;
  }
}

/** Keyed by attribute name. */
export function toSubmitResult(data: ExternalBlockConfig): ExternalBlockConfig {
  // The type is taken out so that it does not end up among the block's own properties. It is
  // submitted only through the list of ids.
  const {
    [Title]: title,
    [DeviceVisibility]: devices,
    [GroupVisibilityList]: groups,
    [GroupVisibilityCheck]: type,
    ...own
  } = data;
  // The ids are read from `value`, where toFormData has put them. Any type other than ALL, even a
  // missing one, keeps the selected groups.
  const ids = type === GroupVisibilityType.ALL ? '' : joinIds(groups as object[] | undefined, 'value');
  return {
    [Title]: title ?? '',
    [DeviceVisibility]: toDeviceVisibility(devices as DeviceSwitches),
    'group-visibility-onlyif': ids ?? '',
    ...own,
  };
}
