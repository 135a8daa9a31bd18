/** The settings of the button to join and leave a group: the group, two labels and the colours. */
import { type ControlProps, components } from 'react-select';
import { styled } from 'styled-components';
import { string } from 'yup';
import { Icon } from '~/ui/icons/Icon';
import { type EntityOption, EntitySelect } from '~/ui/widgets/select/entity/EntitySelect';
import type { OptionGroup } from '~/ui/widgets/select/options';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { BrandingColorField } from '../fields/BrandingColorField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { createOptionSchema } from '../fields/createOptionSchema';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { ErrorLine } from '../fields/FieldErrorMessage';
import { useSelectField } from '../fields/useSelectField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { FieldColumns, FieldComponentWrapper } from '../layout/frame';

/**
 * The property names are shared by the schema, the `name` of each field and `toBlockContent`, so a
 * renamed value has to change in all of them.
 */
export interface GroupSubscriptionConfigValues extends WidgetSettingsValues {
  /**
   * Can be undefined while the form is open, despite its type: `loadGroupOption` returns undefined
   * for a missing or failed group, and clearing the select stores undefined.
   */
  group: EntityOption;
  joinLabel: string;
  leaveLabel: string;
  /** Undefined colours use the branch's branding. */
  backgroundColor?: string;
  textColor?: string;
}

/**
 * A function, so that the labels are looked up on each call and not once when the module loads.
 * The colours have no `required()`, so an undefined colour passes validation, and undefined is a
 * meaningful value for them.
 */
const createSchema = () => ({
  group: createOptionSchema(we.i18n.get('widgets.config.group-subscription.group')),
  joinLabel: createRequiredTextSchema(we.i18n.get('widgets.config.group-subscription.join-label')),
  leaveLabel: createRequiredTextSchema(we.i18n.get('widgets.config.group-subscription.leave-label')),
  backgroundColor: string(),
  textColor: string(),
});

/**
 * Puts the search icon before the content that react-select passes as `children`, which has to be
 * rendered for the select to work. It is defined at module level to keep its identity: a component
 * created inside `OpenGroupField` would be a new type on every render, and React would mount the
 * control again, losing the focus while the user types.
 */
const Control = ({ children, ...props }: ControlProps<EntityOption, boolean, OptionGroup<EntityOption>>) => (
  <components.Control {...props}>
    <SearchIcon name="search" />
    {children}
  </components.Control>
);

/**
 * Converts between two notations for "no group": the form value is undefined, while the select
 * gets and reports null. The cast in `onChange` to a single option relies on `isSingleSelect`;
 * without that setting the select could report a list.
 */
function OpenGroupField() {
  // Serves as the accessible name too, because a placeholder is no longer visible once a group is
  // selected.
  const placeholder = we.i18n.get('widgets.config.group-subscription.group.search');
  const { field, selectProps } = useSelectField<EntityOption>('group', { 'aria-label': placeholder });
  return (
    <FieldComponentWrapper>
      <EntitySelect
        {...selectProps}
        inputId="group"
        entities={['publicGroups']}
        isSingleSelect
        noOptionIcon
        placeholder={placeholder}
        components={{ Control }}
        value={field.value ?? null}
        onChange={group => field.setValue((group as EntityOption | null) ?? undefined)}
      />
      <ErrorLine {...field} />
    </FieldComponentWrapper>
  );
}

/**
 * `title`, `defaults` and `createSchema` come after the spread props and so win over properties of
 * the same name. Only the two labels get default texts, looked up while rendering. The colours
 * have none here, so a block without its own colours keeps them undefined instead of getting a
 * fixed colour stored.
 */
export const GroupSubscriptionConfigDialog = (props: ConfigDialogProps<GroupSubscriptionConfigValues>) => (
  <ConfigDialog
    {...props}
    title={we.i18n.get('widgets.config.group-subscription.heading')}
    defaults={{
      joinLabel: we.i18n.get('widgets.group-subscription.label.join'),
      leaveLabel: we.i18n.get('widgets.group-subscription.label.leave'),
    }}
    createSchema={createSchema}
  >
    <ConfigSection title={we.i18n.get('widgets.config.group-subscription.button-settings')}>
      <ConfigFormRow label={we.i18n.get('widgets.config.group-subscription.group')}>
        <OpenGroupField />
      </ConfigFormRow>
      <ConfigFormRow label={we.i18n.get('widgets.config.group-subscription.join-label')}>
        <ConfigTextField name="joinLabel" />
      </ConfigFormRow>
      <ConfigFormRow label={we.i18n.get('widgets.config.group-subscription.leave-label')}>
        <ConfigTextField name="leaveLabel" />
      </ConfigFormRow>
      <ConfigFormRow label={we.i18n.get('widgets.config.group-subscription.join-color')}>
        <FieldColumns>
          <BrandingColorField
            name="backgroundColor"
            kind="background"
            label={we.i18n.get('widgets.config.group-subscription.join-color.background')}
          />
          <BrandingColorField
            name="textColor"
            kind="text"
            label={we.i18n.get('widgets.config.group-subscription.join-color.label')}
          />
        </FieldColumns>
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);

/**
 * The negative right margin moves the content of the select 4px closer to the icon. The constant
 * can stand below `Control`, because it is read only when that component renders, after the whole
 * module has been evaluated.
 */
const SearchIcon = styled(Icon)`
  margin: 0 -4px 0 12px;
  color: var(--text-tertiary);
  font-size: 16px;
`;
