/** The settings that all blocks share, as JSON schema, and how they join those of an external block. */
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

/** One object schema. A block's `additionalProperties` is left out: it would refuse the common settings. */
export function withCommonSchema({ additionalProperties: _, $ref, ...schema }: RJSFSchema): RJSFSchema {
  const isOn = { type: 'boolean', default: true } as const;
  return {
    ...schema,
    // Beside `properties`, a reference would lose its own.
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
