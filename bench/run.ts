/** Runs the sections of the benchmark, each with its own backend and browser. */
import { cpus, loadavg } from 'node:os';
import { measureMemory } from './memory';
import { measurePageVisit } from './pageVisit';
import { measureScrolling } from './scroll';
import { Stage } from './stage';
import { measureStart } from './start';
import { measureTyping } from './typing';

export const sections: { [name: string]: (stage: Stage) => Promise<void> } = {
  start: measureStart,
  page: measurePageVisit,
  scroll: measureScrolling,
  typing: measureTyping,
  memory: measureMemory,
};

export async function run(names: string[]) {
  // The load average of the last minute shows whether other work on the machine may have disturbed
  // the times.
  console.log(`${cpus().length} × ${cpus()[0]?.model}, load ${loadavg()[0].toFixed(1)}`);
  for (const name of names) {
    const stage = await Stage.start();
    // Sections run one after another, so they do not compete for the processor. The stage is
    // closed even if its section fails, but the error then ends the run.
    await sections[name](stage).finally(() => stage.close());
  }
}
