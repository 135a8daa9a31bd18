/**
 * `npm run bench [-- section…]`: builds the app for production and measures it (see `bench/`). Environment variables:
 * `DIST_DIR` is an existing build to measure instead, `RUNS` the number of runs of "start", "page" and "scroll", and
 * `ROUNDS` that of "memory". `REQUESTS=1` also lists the requests of the start.
 */
import { run, sections } from '../bench/run';
import { build } from './build';

const wanted = process.argv.slice(2);
const known = Object.keys(sections);
if (wanted.some(name => !known.includes(name))) {
  console.error(`The sections are: ${known.join(', ')}`);
  process.exit(1);
}
if (!process.env.DIST_DIR) await build();
await run(wanted.length ? wanted : known);
process.exit(0);
