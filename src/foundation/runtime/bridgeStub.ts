/**
 * A stub of the first bridge's object for when the second bridge runs the app: code written for the first one can call
 * its methods, which do nothing.
 */
import type { FirstBridge } from './shell';

const nothing = () => undefined;

const stub: FirstBridge = {
  fake: true,
  debug: { enabled: false, log: nothing },
  utilities: { canOpenUrl: nothing, openUrl: nothing },
  appLinks: { onOpen: nothing },
  files: { readBase64: nothing, getScriptURL: nothing, pickPhoto: nothing, pickVideo: nothing },
  launchImage: { hide: nothing },
  http: { request: nothing },
  tabs: { openAdvanced: nothing },
};

if (globalThis.nativeBridgeTwo?.isNative) globalThis.nativeBridgeOne = stub;
