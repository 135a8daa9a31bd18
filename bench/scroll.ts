/** Counts the frames that are dropped while scrolling through 1,000 entries of each long list. */
import { phone } from '../e2e/support/app';
import { addPosts } from './content';
import { lists, openList, scrollThrough } from './lists';
import { amount, median, printTable, type Row, runs } from './report';
import { linkNames, type Stage } from './stage';

const ENTRIES = 1000;
/** In pixels per frame. This is 15,000 pixels per second, about twice the fastest flick. */
const STEP = 250;

export async function measureScrolling(stage: Stage) {
  // That is 1,100 posts for a distance of 1,000 entries, so the scrolling does not reach the end
  // of the added posts.
  addPosts(stage.demo.backend.state, ENTRIES + 100);
  stage.demo.control({ largeCompany: true });
  const rows: Row[] = [];
  for (const [name, list] of Object.entries(lists))
    for (const link of linkNames) {
      const results: { dropped: number; all: number; perFrame: number }[] = [];
      for (let run = 0; run < runs(1); run += 1) {
        const tab = await openList(stage, list, phone);
        await tab.setLink(link);
        // Read after the list is open and the link is set, so that the difference below only
        // contains the scrolling.
        const before = await tab.getCpuTime();
        const { shown, dropped } = await scrollThrough(tab, list, ENTRIES, STEP);
        results.push({
          dropped,
          all: shown + dropped,
          perFrame: ((await tab.getCpuTime()) - before) / shown,
        });
        await tab.close();
      }
      // Each median is taken on its own, so the three numbers of a row can come from different
      // runs.
      const [dropped, all, perFrame] = (['dropped', 'all', 'perFrame'] as const).map(key =>
        median(results.map(result => result[key])),
      );
      // The time assumes 60 frames per second and counts the dropped ones too: 890 shown and 10
      // dropped frames are 900 / 60 = 15 s.
      rows.push({
        list: name,
        link,
        'dropped frames': `${dropped} of ${all}`,
        time: amount(all / 60, 's'),
        'main thread per frame': amount(perFrame, 'ms', 1),
      });
    }
  printTable('Scrolling through 1,000 entries on a phone; the goal is to drop no frame', rows);
}
