/** Asks for the texts while the app's code and its configuration are still on their way. */
import { chooseClientLocale } from '~/foundation/state/i18n/currentLanguages';
import { informalTextsKey, preloadBundles } from '~/foundation/state/i18n/textBundles';

export function preloadTexts() {
  const locale = chooseClientLocale();
  const isInformal = locale === 'de_DE' && ['client', 'access'].includes(we.component) && wasInformal();
  preloadBundles(we.component === 'client' ? '' : `${we.component}/`, isInformal ? 'de_DE_informal' : locale);
}

/** The configuration decides it, but has not arrived yet. */
function wasInformal(): boolean {
  try {
    return !!localStorage.getItem(informalTextsKey);
  } catch {
    return false;
  }
}
