/** `npm run build:test`: the app as the browser tests need it, with the gallery. */
import { build } from './build';

process.env.GALLERY = 'true';
process.env.DIST_DIR ??= '.cache/e2e';
await build({ pack: false });
