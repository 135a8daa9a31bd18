/** `npm run bench`: builds the app as it is delivered and measures it; what is measured stands in `bench/`. */
import { build } from './build';

await build();
await import('../bench/run');
