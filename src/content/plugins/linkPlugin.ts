/** The plugin "link", which has no front end and only opens its `targetURL`. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Installation } from '~/foundation/server/records';
import { installationTarget } from '~/navigation/menus/menuLinkTarget';
import { onMenuClick } from '~/navigation/menus/onMenuClick';
import { classNames } from '~/ui/util/classNames';
import uiUtil from '~/ui/util/ui';
import { getHintText, getInstallationTitle } from '../pages/outsidePage';

/** `href` is empty if the URL is missing or unsafe. */
const getTarget = ({ id, targetURL }: Installation) =>
  installationTarget({ id, pluginID: 'link', targetURL, getPluginLink: () => '' });

/** Returns false if there is no link to open. */
export function openLinkTarget(installation: Installation): boolean {
  const { href, target } = getTarget(installation);
  if (!href) return false;
  if (target) uiUtil.openLink({ title: getInstallationTitle(installation) }, href);
  else NavigationMgr.goTo(href);
  return true;
}

export function createLinkHint(installation: Installation, pageTitle = ''): HTMLElement | undefined {
  const { classes, href, target } = getTarget(installation);
  if (!href) return undefined;
  const title = getInstallationTitle(installation) || pageTitle;
  const hint = domUtil.createEl('a', classNames('incompatible-iframe-hint', ...classes), null, {
    href,
    target,
    rel: target && 'noopener noreferrer',
    'data-tab-title': title,
  });
  hint.textContent = getHintText(title);
  hint.addEventListener('click', onMenuClick);
  return hint;
}
