/** `trovane.plugin.util`: functions and data available to plugins, and the sandbox of their frames. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { pickNativeFile } from '~/foundation/runtime/native/pickNativeFile';
import { getRuntimeAdapter, type RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import { requiresNativeView } from '~/navigation/menus/requiresNativeView';
import { isURL } from '~/ui/util/text/urls';
import uiUtil from '~/ui/util/ui';

/**
 * All members are optional, but an object without any keys is refused by `nativeShare`.
 */
export interface PluginShareInfo {
  url?: string;
  /**
   * Shared as the URL, and only if `url` is missing or empty.
   */
  image?: string;
  subject?: string;
  text?: string;
}

/**
 * Plugins can send these options themselves. For a plugin in an open tab, `PluginRpc` overwrites
 * `nativeTab` with the real tab.
 */
interface OpenLinkOptions {
  /** By default true only in the iOS shell. */
  inAppBrowser?: boolean;
  /** An open tab to reuse. */
  nativeTab?: Pick<RuntimeTab, 'open'>;
}

/**
 * Used only if the browser cannot tell which tokens it supports. A token missing here is then left
 * out of the sandbox.
 */
const supportedEverywhere = ['allow-same-origin', 'allow-scripts', 'allow-forms', 'allow-popups'];

/**
 * Read from `we` at each call, so a reply has the current values. They are sent to plugins as
 * messages, so they must stay plain data.
 */
const getPluginPlatformInfo = () => ({ version: we.version, mobile: we.mobile, native: we.native });

const getPluginLanguageInfo = () => ({
  contentLanguage: we.i18n.getLanguage(),
  contentLanguages: we.i18n.getLanguages(),
  branchDefaultLanguage: we.i18n.getBranchDefaultLanguage(),
  branchLanguages: we.i18n.getBranchLanguages(),
  deviceLanguage: we.i18n.getClientLanguage(),
});

/** An empty list means no sandbox. */
function getSandboxParams(pluginID?: string | null): string[] {
  const plugin = pluginID ? we.authMgr.getPlugin(pluginID) : undefined;
  // Only a literal true counts, so an unknown plugin or one without the flag gets the empty list.
  if (plugin?.sandboxed !== true) return [];
  // On iOS, "survey" gets five tokens and "embed" three. Elsewhere each gets `allow-popups` as
  // well.
  return [
    'allow-same-origin',
    'allow-scripts',
    'allow-forms',
    ...(pluginID === 'embed' ? [] : ['allow-downloads', 'allow-storage-access-by-user-activation']),
    ...(we.native === 'ios' ? [] : ['allow-popups']),
  ];
}

/** Adds the missing scheme to an external URL or e-mail address. */
function toAbsoluteURL(address: string): string {
  if (/^[a-z]+:\/\//i.test(address)) return address;
  return /^[^/?#]+@/.test(address) ? `mailto:${address}` : `https://${address}`;
}

/**
 * Internal links are handled first, since they may be bare paths without a host. Failures are
 * thrown as strings, which `PluginRpc` passes to the plugin unchanged.
 */
async function openLink(url?: string | null, options?: OpenLinkOptions | null): Promise<void> {
  if (!url) throw 'No url set.';
  const path = uiUtil.parseInternalLink(null, url);
  if (path) {
    if (App.isNative) NavigationMgr.hideAllTabs();
    NavigationMgr.goTo(path);
    return;
  }
  if (!isURL(url)) throw 'No valid url.';
  const address = toAbsoluteURL(url.trim());
  // The default replaces only undefined, so an explicit false is kept. `options` may be null,
  // since plugins send it.
  const { inAppBrowser = we.native === 'ios', nativeTab } = options ?? {};
  if (!App.isNative) window.open(address, '_blank', 'noopener');
  else if (inAppBrowser && nativeTab) void nativeTab.open({ url: address });
  else uiUtil.openLink({ useDefault: !inAppBrowser }, address);
}

async function nativeShare(info?: PluginShareInfo | null) {
  if (!info || !Object.keys(info).length) throw new Error('No sharing infos available');
  const { url, image, subject, text } = info;
  // An empty `url` also falls back to the image, which `??` would not do.
  return getRuntimeAdapter().share({ url: url || image, title: subject, text });
}

/**
 * Rejects if nothing was picked. A procedure call reports this as an error, while the legacy
 * message replies with undefined.
 */
async function nativeFileUpload(): Promise<Blob> {
  const file = await pickNativeFile({ type: 'image' });
  if (!file) throw new Error('No image was picked.');
  return file.toBlob();
}

const pluginUtil = {
  getPluginPlatformInfo,
  getPluginLanguageInfo,
  // Looks up `we.i18n` when called, not when this module is loaded.
  getPreferredContentLocale: (locales: string[] | Record<string, unknown>) =>
    we.i18n.getPreferredContentLocale(locales),
  nativeFileUpload,
  requiresNativeView,
  sandboxSupports: (token: string) => supportedEverywhere.includes(token),
  getSandboxParams,

  /** Skips tokens that the browser does not support, which would cause console errors. */
  setSandboxParams(tokens: string[], frame: HTMLIFrameElement) {
    const { sandbox } = frame;
    // An arrow function, so that `this` is still the object whose method was called.
    const isSupported = (token: string) =>
      typeof sandbox.supports === 'function' ? sandbox.supports(token) : this.sandboxSupports(token);
    // Tokens are only added, so an empty list leaves the frame without a sandbox. Browsers apply
    // changes to the sandbox at the next navigation, so this has to run before the frame loads its
    // page.
    for (const token of tokens) if (isSupported(token)) sandbox.add(token);
  },

  openLink,
  nativeShare,
};

declare global {
  interface Trovane {
    plugin?: { util: typeof pluginUtil };
  }
}
export default zura.deploy('trovane.plugin.util', () => pluginUtil);
