/** The cards of the download page, with a column for each platform. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { AppDistribution, NativePlatform } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { sanitize } from '~/ui/util/ui/html';
import { sanitizeURL } from '~/ui/util/ui/links';

/**
 * Turns the sections of app links into DOM elements for the page. A section becomes a table with
 * one row of titles and one of buttons, and both are filled in the same loop, so that a title and
 * its button share a position. The section's type decides whether a column gets a direct download
 * button or a store badge. Install steps are built by a separate call, since the page collects
 * them in a block of their own.
 */
type Section = AppDistribution['sections'][number];
type Link = Section['links'][number];

const { createEl } = domUtil;
const newView = { target: '_blank', rel: 'noopener' };

export function renderSection({ type, links }: Section): HTMLElement {
  const table = createEl('div', `download-table ${type}`);
  const titles = createEl('div', 'download-row titles', null, null, table);
  const buttons = createEl('div', 'download-row buttons', null, null, table);
  for (const link of links) {
    const { platform } = link;
    const distribution = we.i18n.get(`download.type.${type}.${platform as string}`);
    titles.append(
      createTextEl(
        'h2',
        '',
        we.i18n.get(`download.${platform}.headline`, [we.i18n.get('app.title'), distribution]),
      ),
    );
    const wrapper = createEl('div', `download-wrapper ${platform}`, null, null, buttons);
    // Both builders return a list whose first element is the link; the texts that may follow it go
    // into the same wrapper.
    const parts =
      type === 'directDownloadPage' ? renderDownload(platform) : renderBadge(type, link, distribution);
    createEl('div', 'download-disclaimer', null, null, wrapper).append(...parts);
  }
  return table;
}

function renderDownload(platform: NativePlatform): HTMLElement[] {
  const version = we.authMgr.getRecommendedAppVersion(platform) ?? '';
  const label = sanitize(we.i18n.get(`download.${platform}.button`, version));
  // An iOS app can only be installed on the device itself.
  const isAvailable = App.isMobile || platform !== 'ios';
  // On a desktop the iOS button stays visible but gets no address, so clicking it leads nowhere.
  const href = isAvailable ? sanitizeURL(we.authMgr.getCustomDownloadLink(platform)) : undefined;
  // Spreading `undefined` or `false` adds nothing, so the new tab attributes are set only on
  // desktops and only if there is an address.
  const button = createEl('a', 'button clickable', label, { href, ...(href && !App.isMobile && newView) });
  return App.isMobile ? [button] : [button, createTextEl('p', '', we.i18n.get('download.installation.hint'))];
}

function renderBadge(type: Section['type'], { platform, link }: Link, storeName: string): HTMLElement[] {
  // `de-AT` gives the German badge, and `fr` gives the English one.
  const lang = navigator.language.startsWith('de') ? 'de' : 'en';
  const src = `/img/shared/${platform === 'android' ? 'google_play' : 'app_store'}_badge_${lang}.png`;
  const badge = createEl('a', 'store-badge clickable', null, { href: sanitizeURL(link), ...newView });
  createEl('img', null, null, { src, alt: storeName, width: 152, height: 48 }, badge);
  // The business manager has its own description, because its apps are not fetched from the public
  // store like the others.
  const description =
    type === 'appleBusinessManager'
      ? we.i18n.get(`download.${platform as string}.appleBusinessManager.description`)
      : we.i18n.get(`download.${platform}.store.description`);
  return [badge, createTextEl('p', '', description)];
}

export function renderInstallSteps(platform: NativePlatform): HTMLElement {
  const column = createEl('div', `download-steps ${platform}`);
  column.append(createTextEl('h2', '', we.i18n.get(`download.${platform}.description.headline`)));
  // The numbers are part of the text keys and picture names, so a further step needs its texts,
  // and a picture for the step before it.
  const steps = platform === 'ios' ? [1, 2, 3] : [1, 2];
  for (const step of steps) {
    column.append(
      createTextEl('h3', '', we.i18n.get(`download.${platform}.description.step${step}.headline`)),
      createTextEl(
        'p',
        '',
        we.i18n.get(`download.${platform}.description.step${step}`, we.i18n.get('app.title')),
      ),
    );
    const src = `/img/download_${platform}_${step}.png`;
    // The last step has no picture: iOS shows them after steps 1 and 2, Android only after step 1.
    if (step < steps.length) createEl('img', null, null, { src, alt: '', width: 280, height: 160 }, column);
  }
  return column;
}
