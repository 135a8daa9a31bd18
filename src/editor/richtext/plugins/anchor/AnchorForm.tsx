/** The form of the anchor dialog: the id, the anchored text, and the link to copy. */
import { useEffect, useId } from 'react';
import { string } from 'yup';
import { ConfigTextField } from '../../../widget-settings/fields/ConfigTextField';
import { PickerDialog } from '../../../widget-settings/form/PickerDialog';
import { useField } from '../../../widget-settings/form/useField';
import { ConfigFormRow } from '../../../widget-settings/layout/ConfigFormRow';
import { ConfigSection } from '../../../widget-settings/layout/ConfigSection';
import { AnchorCopyLinkRow } from './AnchorCopyLinkRow';
import { isReservedAnchorId, isValidAnchorId } from './anchors';

/**
 * Collects the id and text of an anchor in a PickerDialog. The ids already in use go both to the
 * schema, which validates the form, and to the fields, where the same check decides whether the
 * link can be copied. The link row follows the id as it is typed, before anything is submitted.
 */
export interface AnchorValues {
  id: string;
  text: string;
}

export interface AnchorFormProps {
  initialValues: AnchorValues;
  /** Ids of the page's other anchors. */
  usedIds: string[];
  /**
   * The part of the link before "#", which the link row adds together with the id.
   */
  urlPrefix: string;
  onSubmit: (values: AnchorValues) => void;
  onCancel: () => void;
}

/**
 * Returns the message of the first rule that the id breaks, or undefined if it passes. An id that
 * is both used and reserved is reported as used.
 */
function getAnchorIdError(id: string, usedIds: string[]): string | undefined {
  if (!isValidAnchorId(id)) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.spaces');
  if (usedIds.includes(id)) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.used');
  if (isReservedAnchorId(id)) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.reserved');
  return undefined;
}

const createSchema = (usedIds: string[]) => ({
  id: string()
    .test((id, context) => {
      // Yup runs the test on an undefined value too, so that is checked as an empty id.
      const message = getAnchorIdError(id ?? '', usedIds);
      // The message depends on the broken rule, so it is passed through createError instead of
      // being fixed for the test.
      return !message || context.createError({ message });
    })
    .defined(we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.required')),
  text: string().required(we.i18n.get('editor.field.rich-text.plugin.anchor.text.error.required')),
});

function AnchorFields({ usedIds, urlPrefix }: Pick<AnchorFormProps, 'usedIds' | 'urlPrefix'>) {
  // The value can be undefined, and the input and the link row need a string.
  const { value: id = '', setValue, setTouched } = useField<string>('id');
  // Connects the input with the effect below, which finds it by this id.
  const inputId = useId();
  const hint = we.i18n.get('editor.field.rich-text.plugin.anchor.id.hint');
  // Deferred until the modal has taken over the focus trap from the dialog below it.
  useEffect(() => queueMicrotask(() => document.getElementById(inputId)?.focus()), [inputId]);
  return (
    <ConfigSection>
      <ConfigFormRow
        label={we.i18n.get('editor.field.rich-text.plugin.anchor.id.label')}
        hint={{ content: <b>{hint}</b>, ariaLabel: hint }}
      >
        <ConfigTextField
          id={inputId}
          name="id"
          autoComplete="off"
          spellCheck={false}
          onChange={({ target }) => {
            // Lower-cased before it is stored, so validation, the link and the submitted value all
            // see the same form: "Intro" becomes "intro".
            setValue(target.value.toLowerCase());
            setTouched();
          }}
        />
      </ConfigFormRow>
      <ConfigFormRow label={we.i18n.get('editor.field.rich-text.plugin.anchor.text.label')}>
        <ConfigTextField name="text" autoComplete="off" />
      </ConfigFormRow>
      <AnchorCopyLinkRow urlPrefix={urlPrefix} id={id} disabled={!!getAnchorIdError(id, usedIds)} />
    </ConfigSection>
  );
}

/**
 * Adding and editing differ only in the title here. When editing, usedIds must not contain the
 * anchor's own id, or its unchanged id would be rejected as used.
 */
export const AnchorDialogContent = ({
  isEdit,
  usedIds,
  urlPrefix,
  ...form
}: AnchorFormProps & { isEdit: boolean }) => (
  <PickerDialog
    {...form}
    title={we.i18n.get(
      isEdit
        ? 'editor.field.rich-text.plugin.anchor.title.edit'
        : 'editor.field.rich-text.plugin.anchor.title.add',
    )}
    createSchema={() => createSchema(usedIds)}
  >
    <AnchorFields usedIds={usedIds} urlPrefix={urlPrefix} />
  </PickerDialog>
);
