// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { parseStored } from '~/ui/util/inertHtml';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { getFileListInitialValues, normalizeFileListItems } from './fileListForm';

beforeEach(() => void setUpApp());

/**
 * The first item fills each field with characters that need escaping. The second is empty, so a
 * round trip must not add attributes for its missing values.
 */
const list =
  '<ul><li data-type="pdf" data-update-time="last week"><a href="https://x.example/a?b&amp;c" title="&quot;A&quot; &amp; B">1 &lt; 2</a></li>' +
  '<li><a></a></li></ul>';

// Just the third row expects a different result: a wrapper without a list comes back with
// `on-card="true"` and an empty `ul`.
test.each([
  [`<file-list-block show-heading="true">${list}</file-list-block>`, undefined],
  [widgetMarkup('FileList', { 'on-card': 'false', 'conf-show-heading': 'true' }, list), undefined],
  [widgetMarkup('FileList'), widgetMarkup('FileList', { 'on-card': 'true' }, '<ul></ul>')],
])('stored markup survives the editor: %s', (stored, expected) => expectRoundTrip(stored, expected));

// The first list has two files but one URL, hence one link, and its date "last week" is displayed
// as invalid. The last case imitates a rendered row with a script URL.
test.each([
  [list, 1, 'Invalid date'],
  ['', 0, 'No files.'],
  [
    '<div class="widget-card"><p data-filelist-item data-filelist-url="javascript:alert(1)"></p></div>',
    0,
    '',
  ],
])('links only files with a safe URL: %s', async (html, links, text) => {
  const root = await renderContent(`<file-list-block>${html}</file-list-block>`);
  expect(root.querySelectorAll('a')).toHaveLength(links);
  expect(root.textContent).toContain(text);
});

/**
 * Month index 3 is April. The value is local midnight converted to UTC, so it matches the parser
 * in whatever time zone the test runs.
 */
const midnight = new Date(2021, 3, 20).toISOString();

// With `undefined` the form's date is left untouched, and the stored text must come back exactly,
// including a time that the short date does not show. 30 February does not exist, so it stays as
// typed.
test.each([
  ['last week', undefined, 'last week'],
  ['2021-04-20T12:34:00.000Z', undefined, '2021-04-20T12:34:00.000Z'],
  ['last week', '04/20/2021', midnight],
  ['', '2021-04-20', midnight],
  ['', '2021-02-30', '2021-02-30'],
  [midnight, '', ''],
])('the date %j, edited to %j, is stored as %j', (date, entered, stored) => {
  const [file] = getFileListInitialValues(parseStored(`<ul><li data-update-time="${date}"></li></ul>`)).files;
  expect(normalizeFileListItems([{ ...file, date: entered ?? file.date }])[0].date).toBe(stored);
});
