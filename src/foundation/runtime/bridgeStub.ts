/**
 * Stands in for the first bridge's object when the second bridge runs the app: code that was written for the
 * first one finds what it calls, and nothing happens.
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
