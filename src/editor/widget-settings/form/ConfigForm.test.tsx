// @vitest-environment jsdom
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { array, number, object, string } from 'yup';
import { render, setUpApp } from '~/testing';
import { ConfigTextField } from '../fields/ConfigTextField';
import { DraggableListField } from '../fields/DraggableListField';
import { SelectField } from '../fields/SelectField';
import { fill, findControls, getErrors, press } from '../testDialogs';
import { ConfigForm } from './ConfigForm';
import type { CreateSchema } from './validation';

// Runs ConfigForm with small schemas and real fields to pin down when errors appear and what is
// submitted. The tests render through renderForm, operate the controls by their labels and compare
// the visible messages. Sorting is replaced by a function that does nothing, since entries are
// added and removed here but not dragged.
vi.mock('~/ui/widgets/sortable/useSortableList', () => ({ useSortableList: () => undefined }));

/**
 * Returns the onSubmit mock, through which a test sees the submitted values.
 */
function renderForm(initialValues: object, createSchema: CreateSchema<object>, fields: ReactNode) {
  setUpApp();
  const onSubmit = vi.fn();
  render(
    <div role="dialog">
      <ConfigForm {...{ initialValues, createSchema, onSubmit }} footer={<button type="submit">OK</button>}>
        {fields}
      </ConfigForm>
    </div>,
  );
  return onSubmit;
}

test('an empty number is removed, and its error is shown after OK until it is corrected', async () => {
  const schema = () => ({ height: number().required().label('Height') });
  const onSubmit = renderForm(
    { height: 4, other: 'kept' },
    schema,
    <ConfigTextField name="height" type="number" aria-label="h" />,
  );
  await fill('h', '');
  // Emptying the field alone shows nothing; the error has to wait for OK.
  expect(getErrors()).toEqual([]);
  await press('OK');
  expect(getErrors()).toEqual(['"Height" is a required field']);
  await fill('h', '7');
  expect(getErrors()).toEqual([]);
  await press('OK');
  // A single call proves that the first OK, with the height empty, submitted nothing. The height
  // arrives as the number 7 and not as text, and "other" is kept although neither a field nor the
  // schema mentions it.
  expect(onSubmit.mock.calls).toEqual([[{ height: 7, other: 'kept' }, true]]);
});

test('shows an error that belongs to no field', async () => {
  // No field is rendered for "name", so the form itself has to show the message.
  renderForm({}, () => ({ name: string().required().label('Name') }), null);
  await press('OK');
  expect(getErrors()).toEqual(['"Name" is a required field']);
});

test('a list shows its own error and those of its entries, and new entries are empty', async () => {
  const onSubmit = renderForm(
    { items: [{ id: 'a', title: 'First' }] },
    () => ({ items: array(object({ title: string().required().label('Title') })).min(1, 'Too few') }),
    <DraggableListField
      name="items"
      addItemLabel="Add"
      renderItem={(_, index) => <ConfigTextField name={`items.${index}.title`} placeholder="Title" />}
    />,
  );
  // Removes the only entry, so the list falls below its minimum of one.
  await press('Remove item 1');
  await press('OK');
  expect(getErrors()).toEqual(['Too few']);
  await press('Add');
  expect(findControls('Title')[0].value).toBe('');
  // The new entry's error appears without another OK, since the form has been submitted before.
  // "Too few" is gone because the list has an entry again.
  expect(getErrors()).toEqual(['"Title" is a required field']);
  await fill('Title', 'New');
  await press('OK');
  // The new entry's id is generated, so the test accepts any string.
  expect(onSubmit.mock.lastCall?.[0]).toEqual({ items: [{ id: expect.any(String), title: 'New' }] });
});

test('a native select shows value and error of its field, and only reports changes', async () => {
  const onChange = vi.fn();
  renderForm(
    { size: 'l' },
    () => ({ size: string().oneOf(['s']).label('Size') }),
    <SelectField name="size" aria-label="Size" onChange={onChange}>
      <option value="s">Small</option>
      <option value="l">Large</option>
    </SelectField>,
  );
  await fill('Size', 's');
  await press('OK');
  // The mock does not write the value, so the field keeps "l" and the select shows it again
  // although "s" was chosen. The schema allows only "s", which leads to the error below.
  expect([findControls('Size')[0].value, onChange.mock.calls.length]).toEqual(['l', 1]);
  expect(getErrors()).toEqual(['"Size" is invalid']);
});
