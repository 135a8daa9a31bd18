// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { installNativeBridge } from '../../../e2e/fakes/nativeBridge';

// Without the module reset, the second test's import would return the first test's instance, with
// its subscribers.
afterEach(() => {
  globalThis.nativeBridgeOne = undefined;
  we.native = false;
  vi.restoreAllMocks();
  vi.resetModules();
});

/**
 * The getter is faked before the event is sent, so a listener that reads `document.hidden` sees
 * the new state.
 */
const setHidden = (hidden: boolean) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden);
  document.dispatchEvent(new Event('visibilitychange'));
};

it('calls every subscriber, also when one throws or unsubscribes', async () => {
  const { AppVisibility } = await import('./AppVisibility');
  const { logger } = await import('../app/logger');
  const warn = vi.spyOn(logger, 'warn').mockReturnValue();
  const calls: string[] = [];
  // Unsubscribing during the call must not make the loop skip the subscribers after it.
  const own = AppVisibility.subscribeToResume(() => {
    calls.push('once');
    AppVisibility.unsubscribe(own);
  });
  AppVisibility.subscribeToResume(() => {
    throw new Error('broken page');
  });
  AppVisibility.subscribeToResume(() => calls.push('resume'));
  AppVisibility.subscribeToPause(() => calls.push('pause'));
  setHidden(true);
  setHidden(false);
  // Resumes a second time without a pause: "once" is gone, "resume" is called again, and the
  // throwing subscriber causes the second warning.
  setHidden(false);
  expect(calls).toEqual(['pause', 'once', 'resume', 'resume']);
  expect(warn).toHaveBeenCalledTimes(2);
  // The subscriber has already removed itself, so there is nothing left to remove.
  expect(AppVisibility.unsubscribe(own)).toBe(false);
});

it('listens to the native shell instead of the page on a phone', async () => {
  installNativeBridge();
  we.native = 'android';
  const { AppVisibility } = await import('./AppVisibility');
  const paused = vi.fn();
  AppVisibility.subscribeToPause(paused);
  // Hiding the page has no effect here; only the shell's own pause reaches the subscriber.
  setHidden(true);
  expect(paused).not.toHaveBeenCalled();
  fakeShell.pause();
  expect(paused).toHaveBeenCalledOnce();
});
