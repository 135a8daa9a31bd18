// @vitest-environment jsdom
import { afterEach, describe, expect, it, vi } from 'vitest';
import { installNativeBridge } from '../../../e2e/fakes/nativeBridge';
import { NativeBridge, NativeBridgeAdapter, StatusBarStyle } from './NativeBridge';

// The fakes live in globals and one test replaces the timers, so both are reset to keep the tests
// independent.
afterEach(() => {
  globalThis.nativeBridgeOne = undefined;
  globalThis.nativeBridgeTwo = undefined;
  vi.useRealTimers();
});

/**
 * Gives one argument list per recorded call, in call order.
 */
const callsOf = (name: string) => fakeShell.calls.filter(call => call.name === name).map(call => call.values);

describe('without a real shell', () => {
  it.each(['no bridge', 'the stub of the second bridge'])('starts and shows pages with %s', async kind => {
    if (kind !== 'no bridge') {
      installNativeBridge({ bridge: 'second' });
      // NativeBridge.ts has already imported the stub, so without this reset the import below
      // would return the cached module and not run it again with the second bridge present.
      vi.resetModules();
      await import('./bridgeStub');
      expect(globalThis.nativeBridgeOne?.fake).toBe(true);
    }
    expect(await NativeBridge.getDeviceInfo()).toEqual({ osVersion: '', model: '' });
    await NativeBridge.initConnectionStateDetection();
    await NativeBridge.hideSplashScreen();
    await NativeBridge.setStatusBarTransparent();
    await NativeBridge.setStatusBarVisible(false);
    await expect(NativeBridge.deviceHasPasscode()).rejects.toThrow(/tn_passcode/);
    // `pickContact` is not async, so the missing module throws at the call itself;
    // `deviceHasPasscode` is async and rejects instead.
    expect(() => NativeBridge.pickContact()).toThrow(/contacts/);
  });
});

describe('in the shell', () => {
  it('updates the network status once after a burst of connection events', async () => {
    vi.useFakeTimers();
    installNativeBridge();
    // A separate adapter keeps the changed network status out of the shared `NativeBridge`.
    const bridge = new NativeBridgeAdapter();
    await bridge.initConnectionStateDetection();
    const before = bridge.getNetworkStatus();
    fakeShell.emit('connectionChange');
    vi.advanceTimersByTime(60);
    // The update has run, since 60 ms exceed the delay of 50, but an unchanged status must keep
    // the same object, hence `toBe`.
    expect(bridge.getNetworkStatus()).toBe(before);

    fakeShell.connection = { connected: true, wifi: false };
    fakeShell.emit('connectionChange');
    vi.advanceTimersByTime(30);
    fakeShell.emit('connectionChange');
    // The second event came at 30 ms and restarted the delay. At 79 ms only 49 have passed since
    // then, so nothing changes until the next millisecond.
    vi.advanceTimersByTime(49);
    expect(bridge.getNetworkStatus()).toBe(before);
    vi.advanceTimersByTime(1);
    expect(bridge.getNetworkStatus()).toEqual({ connected: true, connectionType: 'cellular' });
  });

  it('only sends the two status bar styles that the shell supports', async () => {
    installNativeBridge();
    const styles = [
      StatusBarStyle.LIGHT,
      StatusBarStyle.DARK,
      'dark_content',
      'default',
      'light_content',
    ] as const;
    for (const style of styles) await NativeBridge.setStatusBarStyle(style);
    // One result per style, in the order above: "light" asks for dark content and "dark" for light
    // content.
    expect(callsOf('display.setStatusBarStyle').flat()).toEqual([
      'dark_content',
      'light_content',
      'dark_content',
      'dark_content',
      'light_content',
    ]);
  });

  it('handles failures reported by the shell', async () => {
    installNativeBridge({ hasPasscode: false });
    expect(await NativeBridge.deviceHasPasscode()).toBe(false);
    await expect(NativeBridge.getPushStatus()).rejects.toThrow('getPushStatus is not available');
    // The shell may fail with a plain string; callers must still get an `Error` with that text.
    globalThis.nativeBridgeOne!.preferences!.get = (_key, _done, failed) => failed('no such key');
    await expect(NativeBridge.getState('x')).rejects.toThrow(new Error('no such key'));
  });
});
