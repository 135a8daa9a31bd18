/**
 * Lays the ground and starts the app: the global facilities, then the configuration, then the error handler, then
 * the start-up module. Nothing here may need the configuration before `App.initialize` has read it.
 */
import '../foundation/app/Emitter';
import '../foundation/app/zura';
import '../foundation/runtime/accessibility/Accessibility';
import './facilities';
import { App } from '../foundation/app/App';

export async function start() {
  // The next bundles come while the configuration is read; they are evaluated only after it.
  const preload = () => import(/* webpackPreload: true */ './startApp');
  await App.initialize();
  const { ErrorHandler } = await import('./errors/ErrorHandler');
  ErrorHandler.register();
  await preload();
}
