/** Asks for the texts while the configuration is still on its way; the app then finds them in the browser. */
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { chooseClientLocale } from '~/foundation/state/i18n/currentLanguages';

export function preloadTexts() {
  const file = `ixa.${chooseClientLocale()}.json`;
  const ownFolder = we.component === 'client' ? '' : `${we.component}/`;
  for (const folder of [`${ownFolder}js/resources`, 'js/shared/resources']) {
    const link = document.createElement('link');
    Object.assign(link, { rel: 'preload', as: 'fetch', crossOrigin: 'anonymous' });
    link.href = NativeBridge.getLocalFilePath(`${folder}/${file}`);
    document.head.append(link);
  }
}
