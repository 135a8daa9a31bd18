/**
 * Lays the ground and starts the app: the global facilities, then the configuration, then the error handler, then
 * the start-up module. Nothing here may need the configuration before `App.initialize` has read it.
 */
import '~/foundation/app/Emitter';
import '~/foundation/app/zura';
import '~/foundation/runtime/accessibility/Accessibility';
import './legacyGlobals';
import './reserveGlobals';
import { App } from '~/foundation/app/App';
import { ErrorHandler } from './errors/ErrorHandler';
import { warmUpFonts } from './warmUpFonts';

export async function start() {
  const configured = App.initialize();
  warmUpFonts();
  await configured;
  ErrorHandler.register();
  await import(/* webpackMode: 'eager' */ './startApp');
}
