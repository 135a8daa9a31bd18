/**
 * Defines globals that are read before anything sets them. Otherwise the browser would return an element with that id
 * or name, so written content could pose as the native shell or the photo viewer.
 */
const names = [
  'nativeBridgeOne',
  'nativeBridgeTwo',
  'pswp',
  // Looked up by packages and video players.
  '__REDUX_DEVTOOLS_EXTENSION_COMPOSE__',
  'hugeRTE',
  'hugeRTEPreInit',
  'hugerte',
  'VideoPlayer',
  'YT',
];

const globals: Record<string, unknown> = globalThis;
for (const name of names) globals[name] ??= undefined;
