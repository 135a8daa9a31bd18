/**
 * The gallery at /gallery.html shows all controls, dialogs, players and viewers in all their states. It is only built
 * for `npm run dev` and the browser tests, not for production.
 */
import '~/start/buildInfo';
import '~/ui/theme/base.css';
import { detectPlatform } from '~/start/detectPlatform';
import { retryLostBundles } from '~/start/retryBundles';

retryLostBundles();
if (detectPlatform()) {
  await import('~/foundation/app/Emitter');
  await import('~/foundation/app/zura');
  await import('~/start/legacyGlobals');
  const { App } = await import('~/foundation/app/App');
  // The media host usually comes from the session, which the gallery does not have.
  App.whitelabelConfig = (await App.initialize()).branchSnapshot.whitelabel;
  await import('./GalleryPage');
}
