/** Shows external pages in a frame or in a tab of the phone shell. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import type { Installation } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';
import pluginUtil from '../plugins/util';
import './outsidePage.css';

const onDesktop = {
  height: '100%',
  width: '100%',
  frameborder: '0',
  scrolling: 'auto',
  marginheight: '0',
  marginwidth: '0',
};

export const getTargetURL = ({ targetURL }: Installation) => uiUtil.sanitizeURL(targetURL) ?? '';

/** The sandbox is set before the URL, so that it applies to the first document. */
export function createFrame(url: string, pluginID: string | undefined, title = ''): HTMLIFrameElement {
  const frame = domUtil.createEl('iframe', null, null, { title, ...(App.isMobile ? {} : onDesktop) });
  pluginUtil.setSandboxParams(pluginUtil.getSandboxParams(pluginID), frame);
  frame.src = url;
  return frame;
}

/** Reduces the height of a full-screen frame by that of the public area's hint above it. */
export function placeFrameBelowHint(frame: HTMLIFrameElement | null, hint: HTMLElement | null) {
  if (!frame || !hint || hint.parentElement !== frame.parentElement) return;
  const offset = `${hint.offsetHeight}px`;
  if (App.isIOS) frame.style.paddingTop = offset;
  else Object.assign(frame.style, { top: offset, height: `calc(100% - ${offset})` });
}

export const getInstallationTitle = (installation?: Installation | null) =>
  toPlainText(we.i18n.getContent(installation?.config?.localization)?.title);

export const getHintText = (title: string) => we.i18n.get('plugin.incompatible.hint', [title]);

/** Shown in the app's page while the external page is open in a tab. */
export function createTabHint(
  installation: Installation | null | undefined,
  pageTitle = '',
  open: () => void,
) {
  const hint = domUtil.createEl('button', 'incompatible-iframe-hint', null, { type: 'button' });
  hint.textContent = getHintText(getInstallationTitle(installation) || pageTitle);
  hint.addEventListener('click', open);
  return hint;
}

interface OutsidePage {
  installation: Installation;
  title?: string;
}

/**
 * Opens the tab immediately and loads the page's URL into it when it is known. Resolves when the page is shown or the
 * user has closed the tab.
 */
export async function openInTab(known: OutsidePage | undefined, load: () => Promise<OutsidePage>) {
  const open = (url: string, title = '') => getRuntimeAdapter().openTab({ url, title });
  if (known) return void (await open(getTargetURL(known.installation), known.title));
  const tab = await open('about:blank');
  try {
    const { installation, title } = await load();
    if (!tab.isClosed) await tab.open({ url: getTargetURL(installation), title });
  } catch (error) {
    if (!tab.isClosed) await tab.close();
    throw error;
  }
}
