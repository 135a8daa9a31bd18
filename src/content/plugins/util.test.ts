// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import uiUtil from '~/ui/util/ui';
import pluginUtil from './util';

const NavigationMgr = { goTo: vi.fn(), hideAllTabs: vi.fn() };
const open = vi.fn();
/**
 * These functions work when detached from the object. `setSandboxParams` uses `this` and therefore
 * has to be called on `pluginUtil`.
 */
const { openLink, nativeShare, getSandboxParams, requiresNativeView } = pluginUtil;

const setNative = (native: 'ios' | 'android' | false) => Object.assign(we, { native, mobile: !!native });

// Calls have to be cleared for each row, because the link test reads `lastCall` and would
// otherwise see the address of an earlier row.
beforeEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  vi.stubGlobal('NavigationMgr', NavigationMgr);
  vi.stubGlobal('open', open);
  setNative(false);
  // One plugin for each branch: "embed" gets a shorter sandbox list and lists a native platform,
  // "survey" gets the longer list, and "free" lacks the flag and gets no sandbox.
  const plugins: Record<string, object> = {
    embed: { sandboxed: true, nativeViewTargets: ['ios'] },
    survey: { sandboxed: true },
    free: {},
  };
  Object.assign(we, {
    authMgr: {
      getPlugin: (id: string) => plugins[id],
      getWebURL: () => 'https://web.example',
      isPrivilegedArea: () => false,
    },
  });
});

describe('permissions of plugins', () => {
  const own = ['allow-same-origin', 'allow-scripts', 'allow-forms'];
  // Not in the fallback list of tokens supported everywhere, so they are returned for the plugin
  // but not set on the fake frame below.
  const more = ['allow-downloads', 'allow-storage-access-by-user-activation'];

  it.each([
    ['embed', false, [...own, 'allow-popups']],
    ['embed', 'ios', own],
    ['survey', 'android', [...own, ...more, 'allow-popups']],
    ['survey', 'ios', [...own, ...more]],
    ['free', false, []],
    ['unknown', false, []],
  ] as const)('sets the sandbox of frames for "%s" (native: %s)', (id, native, tokens) => {
    setNative(native);
    expect(getSandboxParams(id)).toEqual(tokens);
    const kept: string[] = [];
    // This sandbox has no `supports` method, which forces `setSandboxParams` to use its own list.
    const frame = { sandbox: { add: (token: string) => kept.push(token) } };
    pluginUtil.setSandboxParams(getSandboxParams(id), frame as unknown as HTMLIFrameElement);
    expect(kept).toEqual(tokens.filter(token => !more.includes(token)));
  });

  it('requires a native view only on the platforms that the plugin lists', () => {
    const answers = ([false, 'android', 'ios'] as const).map(native => {
      setNative(native);
      return requiresNativeView('embed');
    });
    expect(answers).toEqual([false, false, true]);
  });

  it.each([
    ['https://web.example/content/page/1', '/content/page/1', undefined],
    ['https://x.example/a', undefined, 'https://x.example/a'],
    ['www.example.org', undefined, 'https://www.example.org'],
    ['a.b@example.org', undefined, 'mailto:a.b@example.org'],
  ])('opens %s in a browser', async (url, path, address) => {
    await openLink(url);
    // Each row expects one value and one undefined, so the test also fails if a link is opened
    // both ways.
    expect([NavigationMgr.goTo.mock.lastCall?.[0], open.mock.lastCall?.[0]]).toEqual([path, address]);
  });

  it("opens links in the native app according to the plugin's options", async () => {
    setNative('ios');
    // The spy keeps only the calls that do not use a tab, and their options show which browser was
    // chosen.
    const openOutside = vi.spyOn(uiUtil, 'openLink').mockReturnValue(false);
    const nativeTab = { open: vi.fn(async () => undefined) };
    // Without options, iOS defaults to the in-app browser, hence `useDefault: false`. In the next
    // call the explicit false wins even though a tab is given.
    await openLink('https://x.example/');
    await openLink('https://x.example/', { inAppBrowser: false, nativeTab });
    expect(openOutside.mock.calls.map(([options]) => options)).toEqual([
      { useDefault: false },
      { useDefault: true },
    ]);
    await openLink('https://x.example/', { nativeTab });
    expect(nativeTab.open).toHaveBeenCalledExactlyOnceWith({ url: 'https://x.example/' });
    // An internal path is not opened in a tab. The app hides its tabs and navigates itself.
    await openLink('/content/page/1');
    expect(NavigationMgr.hideAllTabs).toHaveBeenCalledOnce();
  });

  it('refuses invalid links and empty sharing requests', async () => {
    // `openLink` rejects with a plain string, which `toThrow` would not match as an error, so the
    // value itself is compared.
    await expect(openLink('')).rejects.toBe('No url set.');
    for (const url of ['no link', 'javascript:alert(1)', 'data:text/html,x'])
      await expect(openLink(url)).rejects.toBe('No valid url.');
    await expect(nativeShare({})).rejects.toThrow('No sharing infos available');
    const share = vi.spyOn(getRuntimeAdapter(), 'share').mockResolvedValue(undefined);
    // No `url` is given, so the image takes its place, and the subject is passed on as the title.
    await nativeShare({ image: 'https://x.example/a.png', subject: 'Look', text: 'here' });
    expect(share).toHaveBeenCalledWith({ url: 'https://x.example/a.png', title: 'Look', text: 'here' });
  });
});
