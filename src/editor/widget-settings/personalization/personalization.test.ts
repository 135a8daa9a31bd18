// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { findControls, press } from '../testDialogs';
import { showPersonalizationPicker } from './PersonalizationPicker';

// Checks the picker from the list of choices to the inserted placeholder. The profile fields
// include `firstName`, which is also a fixed choice and must not appear twice.
test('the picker lists each profile field once, and inserts the selected placeholder once', async () => {
  setUpApp();
  // Without a localization, the title of `shift` falls back to its slug, as the label 'shift,
  // Text' shows.
  const fields = ['firstName', 'shift'].map(slug => ({ slug, type: 'string', format: 'simpleString' }));
  vi.spyOn(we.authMgr, 'getSortedBranchProfileFields').mockReturnValue(fields as never);
  const onInsert = vi.fn();
  showPersonalizationPicker(onInsert);
  expect(findControls('First name, Text')).toHaveLength(1);
  await press('shift, Text');
  // Not awaited, so that the second press follows immediately, like a double click; still only one
  // insertion is expected.
  findControls('OK')[0].click();
  await press('OK');
  expect(onInsert.mock.calls).toEqual([['{{user.profile.shift}}']]);
});
