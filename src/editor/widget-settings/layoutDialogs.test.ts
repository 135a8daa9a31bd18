// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { MenuManager } from '~/navigation/menus/MenuManager';
import { setUpApp } from '~/testing';
import '~/ui/util/ui';
import { toFullLink } from './common/toFullLink';
import { getCropInfo } from './image/cropInfo';
import { fill, findControls, getErrors, openWidgetDialog, press } from './testDialogs';

// Opens the widgets' settings dialogs in jsdom, edits fields found by their label, saves, and
// compares the returned element or the error messages. `save()` gives null when validation fails,
// so such tests check for null first and then read the errors. Image tests call `holdUploads`
// before `pickImage`, because the upload must already be replaced when a file is chosen; it then
// stays pending until the test settles it. Two pure functions, for the crop and for link targets,
// are tested directly with tables of cases.
vi.mock('~/ui/widgets/sortable/useSortableList', () => ({ useSortableList: () => undefined }));
// jsdom does not load images by default, so their size has to be supplied. The module's other
// exports stay as they are.
vi.mock('~/ui/util/ui/images/load', async importOriginal => ({
  ...(await importOriginal()),
  // With a ratio of 3, the largest crop of this size is 300 * 3 = 900 wide and starts at (1200 -
  // 900) / 2 = 150, the origin expected in the hero image test.
  preloadImgProm: async () => ({ naturalWidth: 1200, naturalHeight: 300 }),
}));

// `void` drops the result, because Vitest would call a function returned from here as a cleanup.
beforeEach(() => void setUpApp());

/**
 * The returned array is filled as uploads start, so `uploads[0]` exists only after an image has
 * been picked.
 */
function holdUploads() {
  const uploads: { resolve(response: object): void; reject(error: object): void }[] = [];
  const uploadMedia = () => new Promise((resolve, reject) => uploads.push({ resolve, reject }));
  // Replaces the whole `api` object, so `uploadMedia` is its only member during the test.
  Object.assign(we, { api: { uploadMedia } });
  return uploads;
}

/**
 * Defines `files` on the element itself, since the built-in setter accepts only a `FileList`, and
 * sends the change event by hand. Waiting for the input to leave the document ensures that the
 * dialog has reacted before the test goes on.
 */
async function pickImage(label: string, index = 0) {
  const input = findControls(label)[index];
  Object.defineProperty(input, 'files', { value: [new File(['x'], 'a.png', { type: 'image/png' })] });
  input.dispatchEvent(new Event('change', { bubbles: true }));
  await expect.poll(() => input.isConnected).toBe(false);
}

// The second image is too tall for a ratio of 3: the full width of 900 allows a height of 300,
// which leaves (600 - 300) / 2 = 150 above the crop.
test.each([
  [1200, 300, { x: 150, y: 0, width: 900, height: 300 }],
  [900, 600, { x: 0, y: 150, width: 900, height: 300 }],
])('an image of %i x %i gets the largest centred crop', (width, height, crop) => {
  expect(getCropInfo({ width, height }, 3)).toEqual(crop);
});

// The cases cover the ambiguous targets: an `@` after a slash does not make an email address, and
// digits with dots are a host, not a phone number.
test.each([
  [' kvor.example/a@b ', 'https://kvor.example/a@b'],
  ['help@kvor.example', 'mailto:help@kvor.example'],
  ['mailto:help@kvor.example', 'mailto:help@kvor.example'],
  ['+49 30 123', 'tel:+49 30 123'],
  ['10.0.0.1', 'https://10.0.0.1'],
  ['#top', '#top'],
  ['', undefined],
])('the target "%s" is stored as %s', (target, link) => expect(toFullLink(target)).toBe(link));

test('a hero image without a crop gets the default one, and keeps heading and opacity', async () => {
  const stored = { 'conf-background-image-url': '/a.jpg', 'conf-background-overlay-opacity': '0.5' };
  const dialog = await openWidgetDialog(
    'HeroImage',
    widgetMarkup('HeroImage', stored, '<div data-heading>Hi</div>'),
  );
  await fill('Title', 'New');
  const widget = (await dialog.save())!;
  expect(widget.getAttribute('data-widget-conf-crop-origin-x')).toBe('150');
  expect(widget.getAttribute('data-widget-conf-background-overlay-opacity')).toBe('0.5');
  expect(widget.textContent).toBe('Hi');
});

test('an image can be selected again after a failed upload, and is required for a hero image', async () => {
  const uploads = holdUploads();
  const dialog = await openWidgetDialog('HeroImage');
  await pickImage('Image');
  uploads[0].reject({ type: 'req-abort-by-user' });
  // The input comes back only after the rejection has been processed, hence the polling.
  await expect.poll(() => findControls('Image')).toHaveLength(1);
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['You have to upload an image']);
});

// The upload starts in the second panel, which becomes the first when "A" is removed, so its
// result has to follow the panel and not the position. The untouched title keeps its bold markup
// although the input shows plain text, while the typed `<i>` is saved as escaped text.
test("OK waits for the upload of a panel's image, which is kept when another panel is removed", async () => {
  const uploads = holdUploads();
  const panels = ['A', '<b>R&amp;D</b>', 'C'].map(
    title => `<div data-panel><div data-panel-title>${title}</div></div>`,
  );
  const dialog = await openWidgetDialog('Portfolio', widgetMarkup('Portfolio', {}, panels.join('')));
  expect(findControls('Panel title').map(input => input.value)).toEqual(['A', 'R&D', 'C']);
  await pickImage('Add Image', 1);
  await press('Remove item 1');
  // The index counts from 0 after the removal, so 1 is the former panel "C".
  await fill('Panel title', '<i>', 1);
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['Wait until the upload has finished']);

  uploads[0].resolve({ resourceInfo: { url: '/b.png' } });
  // The error disappears without another attempt to save, once the upload is done.
  await expect.poll(getErrors).toEqual([]);
  const saved = [...(await dialog.save())!.children];
  expect(
    saved.map(panel => [panel.firstElementChild!.innerHTML, panel.getAttribute('data-panel-image')]),
  ).toEqual([
    ['<b>R&amp;D</b>', '/b.png'],
    ['&lt;i&gt;', ''],
  ]);
});

// The dialog's defaults turn the switches on, so this guards against applying them to an existing
// widget.
test('navigation switches are off if they are missing in the markup, and an empty folder is not stored', async () => {
  vi.spyOn(MenuManager, 'getSubMenuItems').mockReturnValue([]);
  const stored = { 'conf-root-id': 'f', 'conf-show-icons': 'true' };
  const dialog = await openWidgetDialog('Navigation', widgetMarkup('Navigation', stored));
  await fill('Folder ID', '');
  const { dataset } = (await dialog.save()) as HTMLElement;
  expect(dataset).toMatchObject({ widgetConfShowIcons: 'true', widgetConfHighlightCurrentPage: 'false' });
  expect(dataset.widgetConfRootId).toBeUndefined();
});

test.each<[FeatureFlag[], string]>([
  [[], '2'],
  [[FeatureFlag.ENABLE_WIDGET_MIGRATION], '1'],
])(
  'editing a link list keeps its colours, and requires a link; with flags %j its design is %s',
  async (flags, design) => {
    // Replaces the setup from `beforeEach`, and has to run before the dialog opens for the flags
    // to count.
    setUpApp({ flags });
    const stored = { 'conf-type': 'list', 'conf-design': '1', 'conf-tile-bg-color': 'red' };
    const markup = widgetMarkup('QuickLinks', stored, '<ul><li><a href="/a">A</a></li></ul>');
    const dialog = await openWidgetDialog('QuickLinks', markup);
    await press('Remove item 1');
    expect(await dialog.save()).toBeNull();
    expect(getErrors()).toEqual(['You have to add at least one link']);
    await press('Add link');
    await fill('Link title', 'B');
    await fill('Link', 'b.example');
    const widget = (await dialog.save()) as HTMLElement;
    expect(widget.dataset).toMatchObject({ widgetConfTileBgColor: 'red', widgetConfDesign: design });
    expect(widget.dataset.widgetConfSecondaryColumnMode).toBeUndefined();
    expect(widget.innerHTML).toBe('<ul><li><a href="https://b.example" title="B">B</a></li></ul>');
  },
);

// The comparison includes the line break between the columns, so their markup must come back
// exactly as it was.
test('a section keeps its grid type and columns when its title changes', async () => {
  const columns = '<div>A</div>\n<div>B</div>';
  const dialog = await openWidgetDialog(
    'Section',
    widgetMarkup('Section', { 'conf-grid-type': '66-33' }, columns),
  );
  await fill('Section title', 'New');
  const widget = (await dialog.save()) as HTMLElement;
  expect(widget.dataset).toMatchObject({ widgetTitle: 'New', widgetConfGridType: '66-33' });
  expect(widget.innerHTML).toBe(columns);
});
