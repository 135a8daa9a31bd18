/** `npm run build:test`: builds the app for the browser tests, with the gallery and without compressed copies. */
import { build } from './build';

process.env.GALLERY = 'true';
process.env.DIST_DIR ??= '.cache/e2e';
await build({ pack: false });
