// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { buildChannel, setUpApp } from '~/testing';
import { fill, findControls, getErrors, openWidgetDialog, press } from '../testDialogs';

/**
 * Tests the dialogs of the create-post, news stage and news feed widgets by editing stored markup
 * and comparing what is saved. `readSettings` reduces the saved element to its settings: it strips
 * the attribute prefix and leaves out empty values, so an empty attribute and a missing one look
 * the same. For null it returns an empty object. The server calls are mocked before each test, and
 * looking up a single page or channel fails unless a test says otherwise.
 */
const readSettings = (widget: Element | null) =>
  Object.fromEntries(
    [...(widget?.attributes ?? [])]
      .filter(({ name, value }) => name.startsWith('data-widget-conf-') && value)
      .map(({ name, value }) => [name.replace('data-widget-conf-', ''), value]),
  );
/**
 * Kept in a variable so that a test can replace the rejection with a channel; `beforeEach`
 * restores the rejection for the next test.
 */
const getById = vi.spyOn(InstallationsApi.prototype, 'getById');

beforeEach(() => {
  setUpApp();
  Object.assign(we, { api: { regexUnsafeApiUrlParts: /\//g } });
  // Stored sources cannot be loaded by default, so the tests also show that saving keeps the ID of
  // an unavailable source.
  getById.mockRejectedValue(new Error('gone'));
  vi.spyOn(MenuApi.prototype, 'getMenuItem').mockRejectedValue(new Error('gone'));
  vi.spyOn(MenuApi.prototype, 'getNewsPages').mockResolvedValue({} as never);
  vi.spyOn(InstallationsApi.prototype, 'getManagedNewsChannels').mockResolvedValue({} as never);
});

test('a new create-post widget needs a source, and a position if it is shown on phones', async () => {
  const dialog = await openWidgetDialog('CreatePost');
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual([
    '"News Page" is a required field',
    '"Widget Position on Mobile" is a required field',
  ]);
  // Switches phones off, which makes the position unnecessary. The error for the missing news page
  // remains.
  await press('Mobile');
  expect(getErrors()).toHaveLength(1);
});

// Without a stored position, a widget for no particular device is saved with the type `fab`, while
// one for desktops keeps just its visibility.
test.each([
  ['', { type: 'fab' }],
  ['desktop', { 'device-visibility': 'desktop' }],
])('a create-post widget for "%s" without a position keeps its appearance', async (device, expected) => {
  // Both IDs are stored, but only the page is expected back, since one source type is saved.
  const stored = { 'conf-newspage-id': 'p', 'conf-channel-id': 'c', 'conf-device-visibility': device };
  const dialog = await openWidgetDialog('CreatePost', widgetMarkup('CreatePost', stored));
  await fill('Prompt Text', ' ');
  expect(readSettings(await dialog.save())).toEqual({ 'newspage-id': 'p', ...expected });
});

// The channel is found, but its empty `localization` leaves nothing to show as the title, so it
// does not count as a selection.
test('requires another channel if the selected one has no title', async () => {
  getById.mockResolvedValue(buildChannel({ config: { localization: {} } as never }));
  await (await openWidgetDialog('NewsStage', widgetMarkup('NewsStage', { 'conf-channel-id': 'c' }))).save();
  expect(getErrors()).toEqual(['"Channel" is a required field']);
});

// The section is never opened by hand here, so the error can only be found if the failed save
// opens it.
test('a stage without autoplay needs arrows, and the error opens the collapsed section', async () => {
  const stored = { 'conf-newspage-id': 'p', 'conf-show-arrows': 'false', 'conf-speed': '900' };
  const dialog = await openWidgetDialog('NewsStage', widgetMarkup('NewsStage', stored));
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['Arrows have to be shown when autoplay is disabled']);
  await press(we.i18n.get('widgets.config.news-stage.autoplay.hint'), 1);
  expect(readSettings(await dialog.save())).toMatchObject({
    'newspage-id': 'p',
    design: '2',
    autoplay: 'true',
    speed: '900',
  });
});

// The stored `dashboard` order is expected to become `posts`, because the source is a channel. The
// invalid inputs cover both limits of the number: 0 is below the minimum, and 2.5 is not an
// integer.
test('an endless feed of an unavailable channel can be changed to a limited one with a link', async () => {
  const stored = { 'conf-channel-id': 'c', 'conf-endless-scrolling': 'true', 'conf-feed-type': 'dashboard' };
  const dialog = await openWidgetDialog('NewsFeed', widgetMarkup('NewsFeed', stored));
  await press('Limit number of posts');
  await fill('Number of posts', '0');
  // The section's fields are not rendered while it is collapsed, so it has to be opened before the
  // link can be switched on.
  await press('Advanced');
  await press('Link to news source');
  await dialog.save();
  expect(getErrors()).toEqual([
    '"Number of posts" must be greater than or equal to 1',
    '"Link text" is a required field',
  ]);
  await fill('Number of posts', '2.5');
  await fill('Link text', ' ');
  expect(getErrors()).toEqual(['"Number of posts" is invalid', '"Link text" is a required field']);
  await fill('Number of posts', '3');
  await fill('Link text', 'All');
  expect(readSettings(await dialog.save())).toEqual({
    'channel-id': 'c',
    design: '2',
    limit: '3',
    'feed-type': 'posts',
    offset: '0',
    'show-channel-names': 'false',
    'post-highlighting': 'none',
    'show-all-link': 'All',
  });
});

// The older attributes first appear as the link text "More". Choosing endless scrolling then has
// to remove them as well as the newer `show-all-link` and the limit.
test('endless scrolling removes the link, also from older markup', async () => {
  const stored = { 'conf-newspage-id': 'p', 'conf-show-read-more': 'true', 'conf-read-more-string': 'More' };
  const dialog = await openWidgetDialog('NewsFeed', widgetMarkup('NewsFeed', stored));
  await press('Advanced');
  expect(findControls('Link text')[0].value).toBe('More');
  await press('Infinite scrolling');
  const keys = Object.keys(readSettings(await dialog.save()));
  expect(keys.filter(key => /^(show-all-link|show-read-more|limit)$/.test(key))).toEqual([]);
});
