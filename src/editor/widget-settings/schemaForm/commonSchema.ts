/** JSON schema of the settings that all blocks share, and how it is merged with that of an external block. */
import type { RJSFSchema, UiSchema } from '@rjsf/utils';
import { GroupVisibilityType } from '~/content/widgets/visibilityValues';

export const CommonFormField = {
  Title: 'widget-title',
  DeviceVisibility: 'device-visibility',
  GroupVisibilityCheck: 'group-visibility-type',
  GroupVisibilityList: 'group-visibility',
} as const;

const { Title, DeviceVisibility, GroupVisibilityCheck, GroupVisibilityList } = CommonFormField;
const { ALL, SELECTED } = GroupVisibilityType;

/**
 * Returns a single object schema. The block's `additionalProperties` is omitted, because it would reject the common
 * settings.
 */
export function withCommonSchema({ additionalProperties: _, $ref, ...schema }: RJSFSchema): RJSFSchema {
  const isOn = { type: 'boolean', default: true } as const;
  return {
    ...schema,
    // A `$ref` next to `properties` would lose its own properties.
    ...($ref && { allOf: [{ $ref }, ...(schema.allOf ?? [])] }),
    type: 'object',
    // The dialog has its own heading.
    title: '',
    properties: {
      [Title]: { type: 'string', title: we.i18n.get('widgets.config.common.title') },
      [DeviceVisibility]: {
        type: 'object',
        title: we.i18n.get('widgets.config.common.device-visibility'),
        properties: { webVisibility: isOn, mobileVisibility: isOn },
      },
      [GroupVisibilityCheck]: {
        type: 'string',
        title: we.i18n.get('widgets.config.common.group-visibility'),
        oneOf: [
          { const: ALL, title: we.i18n.get('widgets.config.common.group-visibility.type.all') },
          { const: SELECTED, title: we.i18n.get('widgets.config.common.group-visibility.type.selected') },
        ],
      },
      ...schema.properties,
    },
    dependencies: {
      ...schema.dependencies,
      [GroupVisibilityCheck]: {
        oneOf: [
          { properties: { [GroupVisibilityCheck]: { const: ALL } } },
          {
            properties: {
              [GroupVisibilityCheck]: { const: SELECTED },
              [GroupVisibilityList]: { type: 'array', items: { type: 'object' } },
            },
          },
        ],
      },
    },
  };
}

export const withCommonUiSchema = (uiSchema: UiSchema): UiSchema => ({
  [Title]: {},
  [DeviceVisibility]: {
    'ui:field': 'TrovaneIconSelectWidget',
    icons: { webVisibility: 'desktop', mobileVisibility: 'iphone' },
  },
  [GroupVisibilityCheck]: { 'ui:widget': 'radio' },
  [GroupVisibilityList]: { 'ui:field': 'TrovaneGroupSelectWidget' },
  ...uiSchema,
  'ui:order': [...new Set([...Object.values(CommonFormField), ...(uiSchema['ui:order'] ?? []), '*'])],
});
