/*
 * Takes the shared flag manager through a series of session answers. Each step builds on the state
 * the previous one left, so their order matters.
 */
import { expect, test } from 'vitest';
import type { SessionInfo } from '../server/records';
import type { FeatureFlag } from './FeatureFlag';
import { FlagMgr } from './FlagMgr';

const session = (user: string[] | undefined, branch: string[] | undefined) =>
  ({ user: { config: { flags: user }, branch: { config: { flags: branch } } } }) as unknown as SessionInfo;

const has = (flag: string, sessionOnly?: boolean) => FlagMgr.has(flag as FeatureFlag, sessionOnly);

test('uses the deployed flags until there is a session, then those of the user and the branch', () => {
  FlagMgr.setDeployedFlags(['deployed']);
  FlagMgr.addUserFlag('early');
  // A user flag added before any session counts only when `sessionOnly` is passed.
  expect([has('deployed'), has('early'), has('early', true)]).toEqual([true, false, true]);

  const after = (info: SessionInfo | null) => {
    FlagMgr.parseFromSessionInfo(info);
    return [...FlagMgr.currentFlags].join();
  };
  expect(after(session(['a'], ['b']))).toBe('a,b');
  // A response without flags changes nothing, an empty list clears them.
  expect(after(session(undefined, ['c']))).toBe('a,c');
  // The empty list clears the user's flags, while the branch has no list and keeps `c`.
  expect(after(session([], undefined))).toBe('c');
  expect(after({ token: { config: { flags: ['public'] } } } as SessionInfo)).toBe('public,c');
  expect(after(null)).toBe('deployed');
  // Returning to the deployed flags also emptied the session's own.
  expect(has('c', true)).toBe(false);
});
