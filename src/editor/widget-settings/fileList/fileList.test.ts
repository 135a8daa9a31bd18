// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { setUpApp } from '~/testing';
import { fill, findControls, getErrors, openWidgetDialog, press } from '../testDialogs';

// Operates the file list's dialog from opening to saving, first with a stored date that cannot be
// read and then with uploads that the test ends by hand. Sorting is replaced by a function that
// does nothing, as no row is dragged here.
vi.mock('~/ui/widgets/sortable/useSortableList', () => ({ useSortableList: () => undefined }));

// The first value is typed into the date field, the second lists the errors expected on saving.
// "Invalid date" is accepted for a file with an unreadable stored date, while other unreadable
// text is not.
test.each([
  ['Invalid date', []],
  ['2021-03-04', []],
  ['soon', ['Invalid date']],
])(
  'a file whose stored date is unreadable can be renamed, with %j in the date field',
  async (date, errors) => {
    setUpApp();
    const list =
      '<ul><li data-type="pdf" data-update-time="Spring 2020"><a href="https://x.example/a">A</a></li></ul>';
    const dialog = await openWidgetDialog('FileList', widgetMarkup('FileList', {}, list));
    await fill('File name', 'B');
    await fill('Date of file', date);
    await dialog.save();
    expect(getErrors()).toEqual(errors);
  },
);

test('OK waits for uploads, and each file gets its own URL after another was removed', async () => {
  setUpApp();
  // Collects the resolve function of each upload, so that the test decides when and in which order
  // they end.
  const finish: ((response: object) => void)[] = [];
  Object.assign(we, { api: { uploadMedia: () => new Promise(resolve => finish.push(resolve)) } });
  const dialog = await openWidgetDialog('FileList');
  await dialog.save();
  expect(getErrors()).toEqual(['You have to upload at least one file']);

  const [input] = findControls('Files');
  Object.defineProperty(input, 'files', {
    value: ['README', 'Report.Final.PDF'].map(name => new File(['x'], name)),
  });
  input.dispatchEvent(new Event('change', { bubbles: true }));
  await expect.poll(() => finish.length).toBe(2);
  await expect.poll(() => findControls('Remove item 1')).toHaveLength(1);
  await press('Remove item 1');
  // README is gone, but Report.Final.PDF is still uploading, so nothing is saved.
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['Wait until the upload has finished']);

  // Ends the uploads in reverse order. Index 1 is the remaining PDF; index 0 belongs to the
  // removed README, and its URL must not reach the remaining row, which now has its former
  // position.
  for (const index of [1, 0]) finish[index]({ resourceInfo: { url: `https://media.example/${index}` } });
  await expect.poll(getErrors).toEqual([]);
  const items = [...(await dialog.save())!.querySelectorAll('li')];
  expect(items.map(item => [item.dataset.type, item.querySelector('a')?.href])).toEqual([
    ['pdf', 'https://media.example/1'],
  ]);
});
