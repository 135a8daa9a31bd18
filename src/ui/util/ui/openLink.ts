/** Opens links that lead out of the app: by the system, in a tab or overlay of the app, or in a new window. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { secureMediaUrlRegex } from '../../media/MediaServerImage';
import { isOwnMediaHost } from '../../media/mediaHosts';
import { copy, parseURLParams } from '../common';
import { defaultOnError } from './feedback';
import { getAbsoluteURL, mapsValidation, sanitizeURL } from './links';
import { scrollToElementByHash } from './scrolling';

export interface LinkOptions {
  /** Leaves the link to the web view or the system. */
  useDefault?: boolean;
  /** The title of the tab or overlay, and the name of the mail window. */
  title?: string;
  /** The transition that opens the overlay. */
  animation?: string;
  /** Shows the URL in a frame inside an overlay of the app. */
  iframe?: boolean;
  /** Called when the tab or overlay is closed. */
  callback?: () => void;
  /** Whether the in-app tab shows its toolbar. */
  iosNavbar?: boolean;
  /** Has no effect: in-app tabs always have the branch's colours. */
  useBrandedTab?: boolean;
  /** If false, the in-app tab does not support basic authentication. */
  basicAuth?: boolean;
}

const isNativeIOS = () => we.native === 'ios';

/**
 * Returns false if the app has handled the link, true if the web view should follow it. Do not use it for links into
 * the app: check them with `parseInternalLink` first.
 */
export function openLink(options: LinkOptions | null | undefined, target?: Event | string | null): boolean {
  if (!target) return false;
  const isObject = typeof options === 'object' && options !== null;
  const link: LinkOptions = isObject ? { ...copy(options), callback: options.callback } : {};
  const event = typeof target === 'string' ? undefined : target;
  const anchor = event?.target instanceof Element ? event.target.closest('a') : null;
  const written = typeof target === 'string' ? target : anchor?.getAttribute('href');
  const cancelEvent = () => {
    event?.preventDefault();
    return false;
  };

  const address = sanitizeURL(written);
  if (!address) return written ? cancelEvent() : false;
  const hook = globalThis.NavigationMgr?.beforeNavigation;
  if (hook?.(getAbsoluteURL(address), { options: link, event }) === false) return cancelEvent();
  if (needsMediaToken(address)) {
    void openWithMediaToken(address, anchor, link);
    return cancelEvent();
  }
  if (address.startsWith('#')) {
    scrollToElementByHash(address);
    return cancelEvent();
  }
  if (link.useDefault || isForSystem(address))
    return openWithSystem(address, !event, link) ? cancelEvent() : true;
  openInApp(address, link);
  return cancelEvent();
}

const needsMediaToken = (address: string) =>
  App.isAndroid &&
  secureMediaUrlRegex.test(address) &&
  isOwnMediaHost(address) &&
  !address.includes('?token=');

/** Android opens files outside the app, where there is no session, so the URL gets a short-lived token. */
const openWithMediaToken = (address: string, anchor: HTMLAnchorElement | null, link: LinkOptions) =>
  we.api.getSecureMediaToken().then(answer => {
    if (!answer?.token) return defaultOnError();
    const urlWithToken = `${address}?token=${answer.token}`;
    if (!anchor) return void openLink(link, urlWithToken);
    anchor.setAttribute('href', urlWithToken);
    setTimeout(() => anchor.setAttribute('href', address), answer.lifetime * 1000);
    anchor.click();
  }, defaultOnError);

const isForSystem = (address: string) =>
  /^(?:mailto|tel):/i.test(address) ||
  (App.isMobile && mapsValidation.test(address)) ||
  (App.isAndroid && address.endsWith('.pdf'));

/** Returns whether the system has opened the URL; otherwise the web view follows the link. */
function openWithSystem(address: string, isText: boolean, { title = '' }: LinkOptions): boolean {
  const isMail = /^mailto:/i.test(address);
  if (isMail && isNativeIOS()) {
    const [to, query = ''] = address.slice('mailto:'.length).split('?');
    // In mailto URLs, a plus sign is not a space.
    const { subject = '', body = '' } = parseURLParams(query.replaceAll('+', '%2B'));
    void NativeBridge.composeMail({ to, subject, body });
  } else if (isMail && !App.isMobile) {
    window.open(`/mail/mail.html#${address}`, title);
  } else if (isNativeIOS() && mapsValidation.test(address)) {
    void openMap(address.replace(mapsValidation, ''));
  } else if (isNativeIOS()) {
    void NativeBridge.openUrl(address);
  } else if (App.isNative && isText) {
    window.location.replace(address);
  } else return false;
  return true;
}

async function openMap(query: string) {
  const candidates = [
    `comgooglemaps://?${query.replace('q=', 'center=')}`,
    `http://maps.apple.com/?${query}`,
  ];
  for (const candidate of candidates)
    if (await NativeBridge.canOpenUrl(candidate)) return NativeBridge.openUrl(candidate);
}

function openInApp(address: string, link: LinkOptions) {
  if (link.iframe && globalThis.NavigationMgr)
    zura.loadJS(import('./frameOverlay')).done(([{ showFrameOverlay }]) => showFrameOverlay(address, link));
  else if (App.isNative) void openUrlInNativeTab(address, link);
  else window.open(address, '_blank', 'noopener');
}

async function openUrlInNativeTab(address: string, { title, iosNavbar, basicAuth, callback }: LinkOptions) {
  const tab = await getRuntimeAdapter().openTab({
    url: getAbsoluteURL(address),
    title,
    navbarEnabled: iosNavbar,
    basicAuthDisabled: basicAuth === false,
  });
  if (callback) tab.addListener('closed', () => callback());
}
