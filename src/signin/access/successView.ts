/** The last step of the access area: where to get the phone app, and a link to the web app. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import uiUtil from '~/ui/util/ui';

const { createEl } = domUtil;

/** Opens in a new window, without the app's own link handling. */
const renderLink = (href: string, parent: HTMLElement, classes = '') =>
  createEl(
    'a',
    `clickable default-link-handling ${classes}`.trim(),
    null,
    { href, target: '_blank', rel: 'noopener' },
    parent,
  );

const renderParagraph = (html: Markup, parent: HTMLElement, classes = '') =>
  createEl('p', `view-description ${classes}`.trim(), html, null, parent);

/**
 * Returns a container that takes the place of the form in the `success` view. The store badges
 * come first, then the link to the app.
 */
export function renderSuccess(): HTMLElement {
  const container = createEl('div', 'view-form');
  renderStores(container);

  const appTitle = we.i18n.get('app.title');
  const webAddress = we.authMgr.getWebURL();
  renderParagraph(we.i18n.get('signin.success.description.button.state'), container);
  // Phones get a path on this host, other devices the web address. If sanitizing yields no
  // address, the link leads to the start page.
  const address = App.isMobile ? '/openlink/' : (uiUtil.sanitizeURL(webAddress) ?? '/');
  renderLink(address, container, 'open-app').textContent = we.i18n.get('signin.success.description.button', [
    appTitle,
  ]);
  // Only the phone layout spells out the web address, since its link points elsewhere.
  if (App.isMobile) {
    const hint = we.i18n.getMarkup('signin.success.description.button.below', [webAddress]);
    renderParagraph(hint, container, 'button-below');
  }
  return container;
}

function renderStores(container: HTMLElement) {
  // Follows the browser's language, not that of the app's texts: `de-AT` gives German badges, `fr`
  // English ones.
  const language = navigator.language.startsWith('de') ? 'de' : 'en';
  const stores = [
    { link: uiUtil.sanitizeURL(we.authMgr.getStoreLink('ios')), image: 'app_store', key: 'ios' },
    { link: uiUtil.sanitizeURL(we.authMgr.getStoreLink('android')), image: 'google_play', key: 'android' },
  ];
  const badges = createEl('div', 'view-description store-badges', null, null, container);
  for (const { link, image, key } of stores) {
    // Not every company's app is in both stores.
    if (!link) continue;
    const src = `/access/img/${image}_badge_${language}.png`;
    // The image is the link's only content, so its alternative text also names the link.
    createEl(
      'img',
      null,
      null,
      { src, alt: we.i18n.get(`signin.success.badge.${key}`) },
      renderLink(link, badges),
    );
  }
  const links = stores.map(({ link }) => link);
  // The text has a place for both links, iOS first, so a single missing store drops the whole
  // paragraph. The badge of the other store still appears.
  if (links.every(Boolean))
    renderParagraph(we.i18n.getMarkup('signin.success.description.links', links), container);
}
