/**
 * `npm run bench [-- section…]`: builds the app as it is delivered and measures it (see `bench/`). `DIST_DIR` names an
 * existing build to measure instead. `RUNS` is the number of runs of "start", "page" and "scroll", `ROUNDS` that of "memory";
 * `REQUESTS=1` also lists the start's requests.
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
