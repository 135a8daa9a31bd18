// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { logger } from '~/foundation/app/logger';
import { ExternalWidgetSource } from '~/foundation/server/rest/ExternalWidgetSource';
import { UsersApi } from '~/foundation/server/rest/UsersApi';
import { buildUser, setUpApp } from '~/testing';
import type { AppSetup } from '~/testing/setUpApp';
import { parseInert } from '~/ui/util/inertHtml';
import { cleanString } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';
import { renderContent } from '../testContent';
import registry from './ContentBlockRegistry';
import { decodeAttributeValue, encodeBlockConfig, externalBlockMarkup } from './external/blockConfig';
import type { ExternalBlockDefinition } from './external/externalBlocks';
import { widgetApi } from './external/WidgetApi';

/**
 * Checks the registry and the interface for external blocks together with the real sanitiser: what
 * the editor accepts, when scripts are loaded, how a block is rendered and unmounted, how settings
 * survive storing and which user data is handed out. The registry is one object for the whole
 * file, so a block defined in one test stays known in those after it; the external blocks
 * therefore have different tag names.
 */
const { THIRD_PARTY_WIDGETS: FLAG, THIRD_PARTY_WIDGETS_MOBILE: MOBILE_FLAG } = FeatureFlag;
const log: unknown[] = [];

/**
 * The empty attribute name is there on purpose: it must not reach the editor's list, whereas
 * `count` and `empty` must.
 */
const outside = (name: string): { blockDefinition: ExternalBlockDefinition } => ({
  blockDefinition: {
    name,
    attributes: ['count', '', 'empty'],
    configurationSchema: {},
    // Both callbacks write to the shared log, so a test can compare the settings a block received
    // and the order of rendering and unmounting.
    factory: Base =>
      class extends Base {
        override renderBlock = () => void log.push(this.parseAttributes());
        override unmountBlock = () => void log.push('unmounted');
      },
  },
});

beforeEach(() => {
  vi.restoreAllMocks();
  setUpApp();
});

test('the editor accepts the blocks with their attributes, and distinguishes inline blocks', () => {
  expect(registry.editorValidElementsDefinition().split(',')).toContain('mention-block[user-id|label]');
  // The tilde marks the mention as inline; `animation-block` has none.
  expect(registry.editorCustomElementsDefinition()).toContain('~mention-block,animation-block,');
});

test.each<[string, AppSetup, boolean]>([
  ['no flag', {}, false],
  ['signed out', { flags: [FLAG], user: null }, false],
  ['a phone without its feature flag', { flags: [FLAG], device: 'phone' }, false],
  ['a phone with its feature flag', { flags: [FLAG, MOBILE_FLAG], device: 'phone' }, true],
])('loads external scripts only if they are allowed: %s', async (_, setup, isLoaded) => {
  setUpApp(setup);
  const entry = { url: 'https://x.example/a.js', elements: ['x-late'], attributes: ['city'] };
  vi.spyOn(ExternalWidgetSource.prototype, 'getWidgets').mockResolvedValue([entry]);
  await registry.initialize();
  expect(!!document.querySelector(`script[src="${entry.url}"]`)).toBe(isLoaded);
  // The sanitiser learns the tag and its attribute from the list entry. Without permission the tag
  // stays unknown and the whole element is dropped.
  expect(sanitize('<x-late city="a"></x-late>')).toBe(isLoaded ? '<x-late city="a"></x-late>' : '');
});

test('the start does not wait for a slow list of external blocks, and a failed one is requested again', async () => {
  setUpApp({ flags: [FLAG] });
  // Has to come before the promise below, whose timer would otherwise run in real time.
  vi.useFakeTimers();
  vi.spyOn(logger, 'warn').mockReturnValue();
  // Fails after 8 seconds, later than the start may take. After 5 seconds `initialize` has to be
  // done, or awaiting it would hang; the next 10 seconds cover both the failure and the second
  // request, which succeeds.
  const slowFailure = new Promise<never>((_, reject) => setTimeout(reject, 8000, new Error('down')));
  const entry = { url: 'https://x.example/b.js', elements: ['x-again'], attributes: [] };
  const getWidgets = vi.spyOn(ExternalWidgetSource.prototype, 'getWidgets');
  getWidgets.mockReturnValueOnce(slowFailure).mockResolvedValueOnce([entry]);
  const started = registry.initialize();
  await vi.advanceTimersByTimeAsync(5000);
  await started;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(sanitize('<x-again></x-again>')).toBe('<x-again></x-again>');
  vi.useRealTimers();
});

test('an external block is rendered and unmounted, also after an invalid definition', async () => {
  vi.spyOn(logger, 'error').mockReturnValue();
  await registry.initialize();
  // Custom element names need a hyphen, so this definition throws. It must leave no trace in the
  // registry, and the next definition must still work.
  expect(() => defineBlock(outside('nohyphen'))).toThrow();
  expect(registry.editorValidElementsDefinition()).not.toContain('nohyphen');
  defineBlock(outside('x-count'));
  // The common attributes come before the block's own, and the empty name between `count` and
  // `empty` is gone.
  expect(registry.editorValidElementsDefinition()).toMatch(
    /x-count\[.*widget-title\|.*group-visibility-onlyif\|.*\|count\|empty]/,
  );
  const root = await renderContent(
    externalBlockMarkup('x-count', { 'widget-title': 'T', count: 3, empty: '' }),
  );
  expect(root.querySelector('h2')?.textContent).toBe('T');
  root.remove();
  // `count` arrives as the number 3 and the empty attribute has no value. Unmounting follows the
  // removal asynchronously, hence the wait.
  await vi.waitFor(() => expect(log).toEqual([{ count: 3 }, 'unmounted']));

  // The block is still registered, but without the mobile flag a phone shows nothing of it.
  setUpApp({ device: 'phone' });
  expect((await renderContent('<x-count></x-count>')).innerHTML).toBe('');
});

// The text `12` and the number 12 must stay distinct, and so must quoted text. The last three rows
// hold line breaks, repeated or unusual spaces and a comment end, which cleaning or parsing markup
// could alter.
test.each([
  ['text'],
  ['12'],
  ['"a"'],
  [12],
  [false],
  [['a', { b: 1 }]],
  ['Gate 4\nopens   at\u20036'],
  [['two\tcolumns']],
  ['All news -->'],
])('a setting is unchanged after storing: %j', value => {
  // An ordinary `title` attribute carries the value through the steps of storing: serialising,
  // cleaning, sanitising and parsing.
  const element = document.createElement('p');
  element.title = encodeBlockConfig({ value }).value;
  const stored = parseInert(sanitize(cleanString(element.outerHTML) ?? ''));
  expect(decodeAttributeValue(stored.querySelector('p')!.title)).toEqual(value);
});

test('external blocks only receive names from the user list', async () => {
  const list = {
    data: [buildUser({ id: 'u', firstName: 'A', lastName: 'B' })],
    total: 1,
    limit: 1,
    offset: 0,
  };
  const getUsers = vi.spyOn(UsersApi.prototype, 'getUsers').mockResolvedValue(list);
  const { data } = await widgetApi.getUserList({ sort: 'password', limit: 1 });
  // The requested sort field is not passed on; sorting by name replaces it, while the limit is
  // kept.
  expect(getUsers).toHaveBeenCalledWith({ sort: 'lastName_ASC_firstName_ASC', limit: 1 });
  // These four keys are all that external code receives of a user, whatever else the record holds.
  expect(Object.keys(data[0])).toEqual(['id', 'firstName', 'lastName', 'entityType']);
  setUpApp({ user: null });
  // The rejection is a plain string, not an `Error`, so `toBe` can compare it.
  await expect(widgetApi.getUserInformation()).rejects.toBe('User id not available.');
});
