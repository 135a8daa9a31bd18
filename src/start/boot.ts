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

export async function start() {
  await App.initialize();
  ErrorHandler.register();
  await import(/* webpackMode: 'eager' */ './startApp');
}
