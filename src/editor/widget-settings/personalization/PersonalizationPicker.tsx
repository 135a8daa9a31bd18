/** Selects a profile value of the reader and inserts a placeholder for it. */
import { styled } from 'styled-components';
import { renderConfigModal } from '../common/renderConfigModal';
import { useRadioField } from '../fields/ConfigRadioField';
import { SelectionInput } from '../fields/SelectionInput';
import { PickerDialog } from '../form/PickerDialog';
import { getProfileFieldChoices, type ProfileFieldChoice } from './profileFieldChoices';

/**
 * Lets an editor pick one profile value and passes its placeholder to the caller. Each row is a
 * radio button for the same form field, `slug`, so selecting one replaces the previous choice. On
 * submit the selected slug is wrapped in double braces, for example "{{user.profile.shift}}". The
 * choices are read when the picker is rendered.
 */
function ChoiceRow({ slug, title, type, format }: ProfileFieldChoice) {
  const formatText = we.i18n.get(`profile.field.${type}.${format as string}`);
  return (
    <Row {...useRadioField('slug', slug)} aria-label={`${title}, ${formatText}`}>
      {title} <Format>({formatText})</Format>
    </Row>
  );
}

/**
 * Resolved once, as the title also names the radio group for screen readers.
 */
export function showPersonalizationPicker(onInsert: (placeholder: string) => void, onCancel?: () => void) {
  const title = we.i18n.get('widgets.config.personalization.heading');
  renderConfigModal('personalization-config-modal-container', close => (
    <PickerDialog
      title={title}
      initialValues={{ slug: '' }}
      onSubmit={({ slug }) => {
        // The modal is closed first, so `onInsert` runs after the picker has been told to go away.
        close();
        // The initial slug is empty, so confirming without a choice closes the picker and inserts
        // nothing.
        if (slug) onInsert(`{{${slug}}}`);
      }}
      onCancel={() => {
        close();
        onCancel?.();
      }}
    >
      <List role="radiogroup" aria-label={title}>
        {getProfileFieldChoices().map(choice => (
          <ChoiceRow key={choice.slug} {...choice} />
        ))}
      </List>
    </PickerDialog>
  ));
}

const List = styled.div`
  max-height: 220px;
  margin-top: 20px;
  overflow-y: auto;
`;

/**
 * The tripled selector outranks the styles of `SelectionInput`. The negative offset draws the
 * focus outline inside the row, where the scrolling list cannot clip it.
 */
const Row = styled(SelectionInput)`
  gap: 6px;
  min-height: 40px;
  padding: 0 12px;

  &&& {
    margin: 0;
    outline-offset: -2px;
  }

  &:hover {
    background: var(--ground);
  }

  &:has(> :checked) {
    background: var(--branch-tint);
    font-weight: 600;
  }
`;

const Format = styled.i`
  color: var(--text-secondary);
  font: italic var(--font-meta);
`;
