/** Pages from outside the app: in a frame, or in a tab of the phone shell. */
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

/** Its limits hold from the first document that it loads. */
export function createFrame(url: string, pluginID: string | undefined, title = ''): HTMLIFrameElement {
  const frame = domUtil.createEl('iframe', null, null, { title, ...(App.isMobile ? {} : onDesktop) });
  pluginUtil.setSandboxParams(pluginUtil.getSandboxParams(pluginID), frame);
  frame.src = url;
  return frame;
}

/** The frame fills the screen; the public area's hint above it takes its part. */
export function placeFrameBelowHint(frame: HTMLIFrameElement | null, hint: HTMLElement | null) {
  if (!frame || !hint || hint.parentElement !== frame.parentElement) return;
  const offset = `${hint.offsetHeight}px`;
  if (App.isIOS) frame.style.paddingTop = offset;
  else Object.assign(frame.style, { top: offset, height: `calc(100% - ${offset})` });
}

export const getInstallationTitle = (installation?: Installation | null) =>
  toPlainText(we.i18n.getContent(installation?.config?.localization)?.title);

export const getHintText = (title: string) => we.i18n.get('plugin.incompatible.hint', [title]);

/** Stands in the app's own page while the outside one has a tab. */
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
 * The tab opens at once and gets its address when that is known. Resolves when the page is shown, or when the user
 * has closed the tab before.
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
