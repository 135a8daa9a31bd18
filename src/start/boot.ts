/**
 * Starts the app in order: global helpers, configuration, error handler, `startApp`. Nothing imported here may read the
 * configuration before `App.initialize` has loaded it.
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
