/**
 * `npm run bench`: measures the app in a real browser against a bare page that fetches the same posts and draws them as
 * a plain list, in the same run. Read the ratios; the absolute figures belong to this machine.
 */
import { cpus } from 'node:os';
import { chromium } from 'playwright-core';
import { startDemo } from '../demo/server';
import { ensureChromium } from '../scripts/chromium';
import { fillNews } from './fillNews';
import { countPageChanges, measureFirstPost, measureScrolling } from './measures';
import { appPage, barePage } from './pages';

const runs = Number(process.env.RUNS ?? 5);
const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
const rows: { what: string; app: string; bare: string; ratio: string }[] = [];

function report(what: string, app: number, bare: number, unit: string, digits = 0) {
  const text = (value: number) => `${value.toFixed(digits)} ${unit}`;
  rows.push({ what, app: text(app), bare: text(bare), ratio: bare ? `${(app / bare).toFixed(1)} ×` : '–' });
}

const demo = await startDemo({ distDir: process.env.DIST_DIR ?? 'dist' });
const newsPage = fillNews(demo.backend.state, 1300);
const browser = await chromium.launch({ executablePath: ensureChromium() });
const pages = { app: await appPage(browser, demo), bare: await barePage(browser, demo, newsPage) };

for (const cache of ['cold', 'warm'] as const) {
  const times = { app: [] as number[], bare: [] as number[] };
  const scripts = { app: 0, bare: 0 };
  for (let run = 0; run < runs; run += 1)
    for (const kind of ['app', 'bare'] as const) {
      const { milliseconds, scriptBytes } = await measureFirstPost(pages[kind], cache);
      times[kind].push(milliseconds);
      scripts[kind] = scriptBytes;
    }
  report(`first readable post, ${cache}`, median(times.app), median(times.bare), 'ms');
  if (cache === 'cold')
    report('compressed script until then', scripts.app / 1000, scripts.bare / 1000, 'kB', 1);
}

const scrolling = { app: await measureScrolling(pages.app), bare: await measureScrolling(pages.bare) };
report(
  `scrolling through ${scrolling.app.posts} posts`,
  scrolling.app.seconds,
  scrolling.bare.seconds,
  's',
  1,
);
report('frames dropped meanwhile', scrolling.app.droppedFrames, scrolling.bare.droppedFrames, '');

const memory = await countPageChanges(pages.app, 100);
report('memory before and after 100 page changes', memory.after, memory.before, 'MB', 1);

await browser.close();
await demo.close();
console.log(
  `\n${cpus().length} × ${cpus()[0]?.model ?? 'unknown'}, median of ${runs} runs, a phone's width\n`,
);
console.table(Object.fromEntries(rows.map(({ what, ...figures }) => [what, figures])));
process.exit(0);
