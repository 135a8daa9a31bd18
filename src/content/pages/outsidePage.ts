/** Pages from outside the app: in a frame, or in a tab of the phone shell. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import type { Installation } from '~/foundation/server/records';
import uiUtil from '~/ui/util/ui';
import pluginUtil from '../plugins/util';

const onDesktop = {
  height: '100%',
  width: '100%',
  frameborder: '0',
  scrolling: 'auto',
  marginheight: '0',
  marginwidth: '0',
};

const getURL = ({ targetURL }: Installation) => uiUtil.sanitizeURL(targetURL) ?? '';

/** Its limits hold from the first document that it loads. */
export function createFrame(installation: Installation, title = ''): HTMLIFrameElement {
  const frame = domUtil.createEl('iframe', null, null, { title, ...(App.isMobile ? {} : onDesktop) });
  pluginUtil.setSandboxParams(pluginUtil.getSandboxParams('embed'), frame);
  frame.src = getURL(installation);
  return frame;
}

/** Stands in the app's own page while the outside one has a tab. */
export function createTabHint(
  installation: Installation | null | undefined,
  pageTitle = '',
  open: () => void,
) {
  const title = we.i18n.getContent(installation?.config?.localization)?.title || pageTitle;
  const text = uiUtil.sanitize(we.i18n.get('plugin.incompatible.hint', [title]));
  const hint = domUtil.createEl('button', 'incompatible-iframe-hint', text, { type: 'button' });
  hint.addEventListener('click', open);
  return hint;
}

export interface OutsidePage {
  installation: Installation;
  title?: string;
}

/**
 * The tab opens at once and gets its address when that is known. Resolves when the page is shown, or when the user
 * has closed the tab before.
 */
export async function openInTab(known: OutsidePage | undefined, load: () => Promise<OutsidePage>) {
  const open = (url: string, title = '') => getRuntimeAdapter().openTab({ url, title });
  if (known) return void (await open(getURL(known.installation), known.title));
  const tab = await open('about:blank');
  try {
    const { installation, title } = await load();
    if (!tab.isClosed) await tab.open({ url: getURL(installation), title });
  } catch (error) {
    if (!tab.isClosed) await tab.close();
    throw error;
  }
}
