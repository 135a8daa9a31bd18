/** For the failure of a lazy `import()`: `import('./Viewer').then(open, reportLoadFailure)`. */
import { getGrowl } from './growlStore';
import { isChunkLoadError } from './isChunkLoadError';

/** A lost bundle shows the connection message; anything else is a bug and goes to the page's error handler. */
export function reportLoadFailure(error: unknown) {
  if (isChunkLoadError(error)) getGrowl().show({ type: 'req-abort-bad-connection' });
  else reportError(error);
}
