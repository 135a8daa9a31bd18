/*
 * Tests the variants of the /demo page through real requests. One test selects options by their
 * queries and reads from the HTML which one is marked as active. The other sends changes as
 * another site would and compares the colour in the backend's state.
 */
import { expect, test } from 'vitest';
import { startBackend } from '../testClient';
import { VARIANTS } from './variants';

const { call } = startBackend();

test.each(Object.entries(VARIANTS))(
  'each option of "%s" can be selected, whichever was active before',
  async (subject, choices) => {
    const chosenAfter = async (query: string) => {
      const { body } = await call<string>(`GET /demo?${query}`);
      const row = body.split(`<dt>${subject}</dt>`)[1]!.split('</dd>')[0]!;
      return [...row.matchAll(/aria-current="true">([^<]+)/g)].map(([, name]) => name);
    };
    // Without a query nothing changes, so this checks the state as the previous subjects left it.
    expect(await chosenAfter('')).toHaveLength(1);
    const entries = Object.entries(choices);
    // Going forwards and then backwards selects options after both of their neighbours: A, B, C,
    // C, B, A.
    for (const [name, query] of [...entries, ...[...entries].reverse()])
      expect(await chosenAfter(query)).toEqual([name]);
  },
);

test.each([
  ['POST /demo/control', { Origin: 'https://other.example' }],
  ['GET /demo?color=ffe066', { 'Sec-Fetch-Site': 'cross-site' }],
])('another site cannot change the demo with %s', async (signature, headers) => {
  // Each case gets its own backend, because the second call really changes the colour.
  const { call, backend } = startBackend();
  const before = backend.state.branch.colors?.backgroundColor;
  const body = signature.startsWith('POST') ? { color: 'ffe066' } : undefined;
  await call(signature, { headers, body });
  expect(backend.state.branch.colors?.backgroundColor).toBe(before);
  // The same call without the headers has to work, which shows that they were the reason for the
  // refusal.
  await call(signature, { body });
  expect(backend.state.branch.colors?.backgroundColor).not.toBe(before);
});
