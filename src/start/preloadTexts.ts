/** Requests the text bundles while the app's code and configuration are still loading. */
import { chooseClientLocale } from '~/foundation/state/i18n/currentLanguages';
import { informalTextsKey, preloadBundles } from '~/foundation/state/i18n/textBundles';

export function preloadTexts() {
  const locale = chooseClientLocale();
  const isInformal = locale === 'de_DE' && ['client', 'access'].includes(we.component) && wasInformal();
  preloadBundles(we.component === 'client' ? '' : `${we.component}/`, isInformal ? 'de_DE_informal' : locale);
}

/** Whether the last start used informal texts. The configuration that decides it is not loaded yet. */
function wasInformal(): boolean {
  try {
    return !!localStorage.getItem(informalTextsKey);
  } catch {
    return false;
  }
}
