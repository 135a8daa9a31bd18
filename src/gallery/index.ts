/**
 * The gallery: every control, dialog, player and viewer of the kit in its states, at /gallery.html. It is built for
 * `npm run dev` and the browser tests, never for the delivered app.
 */
import '~/ui/theme/base.css';
import { detectPlatform } from '~/start/detectPlatform';
import { retryLostBundles } from '~/start/retryBundles';

retryLostBundles();
if (detectPlatform()) {
  await import('~/foundation/app/Emitter');
  await import('~/foundation/app/zura');
  await import('~/start/legacyGlobals');
  const { App } = await import('~/foundation/app/App');
  // The gallery has no session, which otherwise names the media host.
  App.whitelabelConfig = (await App.initialize()).branchSnapshot.whitelabel;
  await import('./GalleryPage');
}
