/**
 * The browser offers each element with an id or a name as a global variable, unless there is one. These are read before
 * anything has set them, so an element of a written text could stand in for the native shell or the photo viewer.
 */
const names = [
  'nativeBridgeOne',
  'nativeBridgeTwo',
  'pswp',
  // Packages and video players look these up.
  '__REDUX_DEVTOOLS_EXTENSION_COMPOSE__',
  'hugeRTE',
  'hugeRTEPreInit',
  'hugerte',
  'VideoPlayer',
  'YT',
];

const globals: Record<string, unknown> = globalThis;
for (const name of names) globals[name] ??= undefined;
