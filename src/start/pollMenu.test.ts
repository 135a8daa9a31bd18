// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { type AppSetup, setUpApp } from '~/testing/setUpApp';
import { pollMenu } from './pollMenu';

// The callback sets are shared by the whole module. If they were not cleared, the pollMenu of one
// row would still react in the next.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  AppVisibility.resumeCallbacks.clear();
  AppVisibility.pauseCallbacks.clear();
});

// The numbers are running totals after each of four steps: a minute visible, a minute paused, a
// resume, another minute. In the first row, the pause adds nothing and the resume reloads at once:
// 1, 1, 2, 3.
test.each<[string, AppSetup, number[]]>([
  ['every minute while visible, and on resume', {}, [1, 1, 2, 3]],
  ['only on resume without polling', { flags: [FeatureFlag.NO_POLLING] }, [0, 0, 1, 1]],
  ['never while signed out', { user: null }, [0, 0, 0, 0]],
])('reloads the menu %s', (_name, setup, counts) => {
  setUpApp(setup);
  vi.useFakeTimers();
  // Makes the document count as visible, whatever jsdom reports.
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  const refreshMenu = vi.spyOn(we.authMgr, 'refreshMenu').mockReturnValue(undefined as never);
  const wait = () => vi.advanceTimersByTime(60_000);
  const pauseAndWait = () => [AppVisibility.executePauseCallbacks(), wait()];
  pollMenu();
  const seen = [wait, pauseAndWait, AppVisibility.executeResumeCallbacks, wait].map(step => {
    step();
    return refreshMenu.mock.calls.length;
  });
  expect(seen).toEqual(counts);
});
