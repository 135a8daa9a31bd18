// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { AppClient } from './App';
import { testConfig } from './testConfig';

/**
 * Creates a new `Response` for each call, because the body of a response can be read only once.
 */
const answer = (text: string) => vi.fn(async () => new Response(text));
/**
 * Rejects with a `TypeError`, as `fetch` does when no connection is possible.
 */
const noConnection = vi.fn(async () => {
  throw new TypeError('Failed to fetch');
});

beforeEach(() => {
  localStorage.clear();
  // The faked clock moves on with real time, so a delay in the tested code ends without the test
  // advancing it.
  vi.useFakeTimers({ shouldAdvanceTime: true, advanceTimeDelta: 100 });
});

// The last column is the expected number of requests: a rejected `fetch` is tried three times,
// while an answer ends the attempts at once, even a 503 or the wrong content.
test.each([
  ['no connection', noConnection, 'App config could not be loaded.', 3],
  ['the start page instead of the file', answer('<!doctype html>'), 'App config could not be loaded.', 1],
  [
    'a server that is down',
    vi.fn(async () => new Response('{}', { status: 503 })),
    'App config could not be loaded.',
    1,
  ],
  ['an empty file', answer(''), 'App config is empty.', 1],
  ['an empty object', answer('{}'), 'App config is empty.', 1],
])('fails to start without a configuration: %s', async (_name, fetch, message, requests) => {
  vi.stubGlobal('fetch', fetch);
  const app = new AppClient();
  await expect(app.initialize()).rejects.toThrow(message);
  expect(fetch).toHaveBeenCalledTimes(requests);
  // With `_test` set, `appConfig` would return the test configuration instead of throwing. It is
  // set again below for the tests that follow.
  we._test = false;
  expect(() => app.system).toThrow('App config accessed without prior initialization!');
  we._test = true;
});

test('only the test tenant can override its configuration in the browser', async () => {
  localStorage.setItem('testBranchConfig', JSON.stringify({ ...testConfig, appSlug: 'other' }));
  const slugFor = async (appSlug: string) => {
    vi.stubGlobal('fetch', answer(JSON.stringify({ ...testConfig, appSlug })));
    return (await new AppClient().initialize()).appSlug;
  };
  expect([await slugFor('trovanetest'), await slugFor('k-vor')]).toEqual(['other', 'k-vor']);
  // A stored text that cannot be parsed is ignored, and the loaded configuration stays in use.
  localStorage.setItem('testBranchConfig', '{');
  expect(await slugFor('trovanetest')).toBe('trovanetest');
});

test.each([
  ['may end with a slash', 'https://backend.example:8443/', 'https://backend.example:8443'],
  [
    'is otherwise kept, as stored values begin with it',
    'https://Backend.example:443/a',
    'https://Backend.example:443/a',
  ],
])("the backend's address %s", async (_rule, baseURL, result) => {
  // Parsing the address as a URL and writing it out again would drop the default port 443 and the
  // capital letter, so the second case guards against that.
  const system = { ...testConfig.system, baseURL };
  vi.stubGlobal('fetch', answer(JSON.stringify({ ...testConfig, system })));
  expect((await new AppClient().initialize()).system.baseURL).toBe(result);
});

test('the public area stays off after it was disabled', async () => {
  const publicArea = { apiToken: 'abc', restrictedPlatforms: ['web'] };
  vi.stubGlobal('fetch', answer(JSON.stringify({ ...testConfig, publicArea })));
  const app = new AppClient();
  await app.initialize();
  expect([app.hasPublicArea, app.publicAreaToken]).toEqual([true, 'abc']);
  // The configuration still contains the area; the getters must hide it nevertheless.
  app.disablePublicArea();
  expect([app.hasPublicArea, app.publicArea, app.publicAreaRestrictedPlatforms]).toEqual([
    false,
    undefined,
    undefined,
  ]);
});
