/** Layout of fields, lists and nested objects in the schema-driven form. */
import type { FormProps } from '@rjsf/core';
import {
  ADDITIONAL_PROPERTY_FLAG,
  type ArrayFieldItemTemplateProps,
  type FieldTemplateProps,
  type IconButtonProps,
  type RJSFSchema,
} from '@rjsf/utils';
import { styled } from 'styled-components';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { AddItemButton } from '../fields/DraggableListField';
import { ErrorMessageContainer as StyledErrorField } from '../fields/FieldErrorMessage';
import { ConfigFormRow, RowLabelId, useFieldLabel } from '../layout/ConfigFormRow';
import { BaseConfigInput, FieldComponentWrapper, inputLook, NARROW } from '../layout/frame';
import { CommonFormField } from './commonSchema';

/**
 * Alternatives are searched recursively, so a choice between a text and an object also counts as
 * having rows. Boolean schemas among them are skipped.
 */
const hasOwnRows = ({ type, properties, oneOf, anyOf }: RJSFSchema): boolean =>
  type === 'array' ||
  type === 'object' ||
  !!properties ||
  !!(oneOf ?? anyOf)?.some(choice => typeof choice === 'object' && hasOwnRows(choice));

/** The form library's own inputs also reference the errors by this id. */
function FieldBody({ id, rawErrors = [], children, isGroup }: FieldTemplateProps & { isGroup?: boolean }) {
  // A label element can name only a single control, so a group gets its name through attributes on
  // the wrapper. The element for errors exists even when there are none, because inputs refer to
  // its id. Equal messages are shown once, which also keeps the keys unique.
  const label = useFieldLabel();
  return (
    <Field {...(isGroup && { role: 'group', ...label })}>
      {children}
      <div id={`${id}__error`}>
        {[...new Set(rawErrors)].map(error => (
          <StyledErrorField key={error}>{error}</StyledErrorField>
        ))}
      </div>
    </Field>
  );
}

/**
 * The last part of the path decides the layout: an empty path is the whole form, ['stops', 0] is a
 * list entry, and ['stops', 0, 'name'] gets a labelled row. The order of the checks matters,
 * because an entry with a user-defined name also has a text as its key and would otherwise get an
 * ordinary row.
 */
function FieldTemplate(props: FieldTemplateProps) {
  const { id, label, schema, uiSchema, fieldPathId, disabled, hidden, rawHelp, children } = props;
  // The children are still rendered, so a hidden field remains part of the form.
  if (hidden) return <div hidden>{children}</div>;
  const key = fieldPathId.path.at(-1);
  if (key === undefined) return <FieldBody {...props} />;
  if (ADDITIONAL_PROPERTY_FLAG in schema) return <NamedEntry {...props} />;
  if (typeof key === 'number') return <ListEntry {...props} />;

  // A custom field draws its whole value itself. The device switches are an object, for example,
  // but fit on one line and bring their own group role, so they must not be treated as nested.
  const isNested = hasOwnRows(schema) && !uiSchema?.['ui:field'];
  // Radio buttons are several inputs with one label, so they need a group although they have no
  // rows of their own.
  const hasChoices = uiSchema?.['ui:widget'] === 'radio';
  return (
    <ConfigFormRow
      // The list of groups belongs to the row above.
      label={key === CommonFormField.GroupVisibilityList ? undefined : <label htmlFor={id}>{label}</label>}
      twoLines={isNested}
      disabled={disabled}
      hint={rawHelp ? { content: rawHelp, ariaLabel: rawHelp } : undefined}
    >
      <FieldBody {...props} isGroup={isNested || hasChoices} />
    </ConfigFormRow>
  );
}

/** The entry's label (the list's label with a number) is only for screen readers. */
const ListEntry = (props: FieldTemplateProps) => (
  <RowLabelId value={`${props.id}__label`}>
    <HiddenLabel id={`${props.id}__label`} htmlFor={props.id}>
      {props.label}
    </HiddenLabel>
    <FieldBody {...props} isGroup={hasOwnRows(props.schema)} />
  </RowLabelId>
);

/** A property whose name is entered by the user. */
const NamedEntry = (props: FieldTemplateProps) => (
  <Entry>
    <BaseConfigInput
      aria-label={we.i18n.get('widgets.config.list.item-name')}
      defaultValue={props.label}
      onBlur={props.onKeyRenameBlur}
    />
    <ListEntry {...props} />
    <EntryButton
      name="trash"
      label={we.i18n.get('widgets.config.list.remove-item', props.label)}
      onClick={props.onRemoveProperty}
    />
  </Entry>
);

/**
 * Both arrows are shown as soon as the entry can move in one direction, and the impossible one is
 * disabled. The buttons thus stay in the same place in the first and last entries, and a single
 * entry has no arrows. The labels count from 1, so index 0 is announced as entry 1.
 */
function ArrayFieldItemTemplate({ children, index, buttonsProps: buttons }: ArrayFieldItemTemplateProps) {
  const isLocked = buttons.disabled || buttons.readonly;
  return (
    <Entry>
      {children}
      <EntryButtons>
        {(buttons.hasMoveUp || buttons.hasMoveDown) && (
          <>
            <EntryButton
              name="dropdownArrow"
              label={we.i18n.get('widgets.config.list.move-item-up', index + 1)}
              style={{ fontSize: 11, rotate: '180deg' }}
              disabled={isLocked || !buttons.hasMoveUp}
              onClick={buttons.onMoveUpItem}
            />
            <EntryButton
              name="dropdownArrow"
              label={we.i18n.get('widgets.config.list.move-item-down', index + 1)}
              style={{ fontSize: 11 }}
              disabled={isLocked || !buttons.hasMoveDown}
              onClick={buttons.onMoveDownItem}
            />
          </>
        )}
        {buttons.hasRemove && (
          <EntryButton
            name="trash"
            label={we.i18n.get('widgets.config.list.remove-item', index + 1)}
            disabled={isLocked}
            onClick={buttons.onRemoveItem}
          />
        )}
      </EntryButtons>
    </Entry>
  );
}

/**
 * Only the handler and the disabled state are taken from the library's props; its other props are
 * not passed on.
 */
const AddButton = ({ onClick, disabled }: IconButtonProps) => (
  <AddItemButton onClick={onClick} disabled={disabled}>
    {we.i18n.get('widgets.config.list.add-item')}
  </AddItemButton>
);

/**
 * The library looks the templates up by these names and uses its own for those not listed. The
 * styled components below are initialised after this object, which works because the templates
 * read them only while rendering.
 */
export const schemaFormTemplates: FormProps['templates'] = {
  FieldTemplate,
  ArrayFieldItemTemplate,
  // The title is already in the row.
  TitleFieldTemplate: () => null,
  ButtonTemplates: { AddButton },
};

/** Also styles the form library's own controls. */
const Field = styled(FieldComponentWrapper)`
  fieldset {
    min-width: 0;
    margin: 0;
    padding: 0;
    border: 0;
  }

  &[role='group'] > fieldset {
    padding-left: 12px;
    border-left: 2px solid var(--hairline);
  }

  .field-description {
    margin: 0 0 8px;
    color: var(--text-secondary);
    font: var(--font-meta);
  }

  .field-radio-group {
    padding-top: 8px;
  }

  :is(.radio, .checkbox) label > span {
    display: flex;
    align-items: center;
    gap: 10px;
    min-height: 32px;
    cursor: pointer;

    ${NARROW} {
      min-height: 40px;
    }
  }

  :is(.radio, .checkbox) input {
    width: 16px;
    height: 16px;
    margin: 0;
    accent-color: var(--text);
    appearance: auto;
  }

  .form-control {
    ${inputLook}
  }

  &:has(> div > [role='alert']) > .form-control {
    border-color: var(--red);
  }

  textarea.form-control {
    height: 100px;
    padding: 12px;
    resize: vertical;
  }
`;

/**
 * Clipping hides the label from view but not from screen readers, and the absolute position keeps
 * it from taking up room in the entry.
 */
const HiddenLabel = styled.label`
  position: absolute;
  clip-path: inset(50%);
`;

/**
 * The automatic margin pushes the buttons to the right edge, also when they wrap to a line below a
 * group.
 */
const EntryButtons = styled.div`
  display: flex;
  margin-left: auto;
`;

/** The buttons are next to a single field, but below several fields. */
const Entry = styled.div`
  position: relative;
  display: flex;
  align-items: flex-start;
  gap: 0 5px;
  margin-bottom: 8px;

  &:has(> [role='group']) {
    flex-wrap: wrap;

    fieldset {
      padding: 0;
      border: 0;
    }
  }
`;

/**
 * Without `flex: none`, a wide input could squeeze the buttons.
 */
const EntryButton = styled(IconButton)`
  flex: none;
  margin-top: 4px;
  color: var(--text-tertiary);
  font-size: 20px;
`;
