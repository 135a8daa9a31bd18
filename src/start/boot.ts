/**
 * Lays the ground and starts the app: the global facilities, then the configuration, then the error handler, then
 * the start-up module. Nothing here may need the configuration before `App.initialize` has read it.
 */
import '~/foundation/app/Emitter';
import '~/foundation/app/zura';
import '~/foundation/runtime/accessibility/Accessibility';
import './legacyGlobals';
import { App } from '~/foundation/app/App';
import { ErrorHandler } from './errors/ErrorHandler';
import { preloadTexts } from './preloadTexts';

export async function start() {
  preloadTexts();
  await App.initialize();
  ErrorHandler.register();
  await import('./startApp');
}
