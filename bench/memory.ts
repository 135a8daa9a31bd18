/** Measures whether memory use grows when the app's main screens are opened many times. */
import type { Page } from 'playwright-core';
import { personId } from '../demo/data/people';
import { menuId } from '../demo/ids';
import { present } from '../demo/present';
import { desktop, phone } from '../e2e/support/app';
import { chatPath, directID, goTo, waitForOverlays } from '../e2e/support/chat';
import { closeButton, editorOf, pressEditorLink } from '../e2e/support/editor';
import { amount, printTable, type Row } from './report';
import { type Link, linkNames, type Stage, type Tab } from './stage';

const ROUNDS = Number(process.env.ROUNDS ?? 50);
/** Rounds before the first measurement, which load the code and fill the caches. */
const FIRST_ROUNDS = 3;

async function visit(page: Page, path: string, content: string) {
  await goTo(page, path);
  await page.locator(content).first().waitFor();
  await waitForOverlays(page);
}

/** Each function waits for the screen's content, so the benchmark fails if a screen does not open. */
export const screens: { [name: string]: (page: Page, isPhone: boolean) => Promise<void> } = {
  async post(page) {
    const path = present(await page.locator('.page.feed a[href*="/article/"]').first().getAttribute('href'));
    await visit(page, path, '.page.post .comment');
  },
  async editor(page) {
    await pressEditorLink(page);
    await closeButton(page).click();
    await editorOf(page).waitFor({ state: 'detached' });
    await waitForOverlays(page);
  },
  'start page': page => visit(page, `/content/page/${menuId('start')}`, '.page.staticPage .content-widget'),
  chat: page => visit(page, chatPath(directID('Jonas Weber')), '.conversation .post'),
  async search(page, isPhone) {
    if (isPhone) {
      await visit(page, '/search-mobile', '#app-search-input');
      await page.locator('#app-search-input').fill('hangar');
      await page.locator('.page .search-result-item').first().waitFor();
    } else await visit(page, '/search/hangar', '.page .search-result-item');
  },
  profile: page => visit(page, `/profile/${personId('Ada Brandt')}`, '.page.profile .fullName'),
  async news(page) {
    // On a phone, the previous screens are still open as overlays.
    await page.evaluate(() => NavigationMgr.hideAllOverlays());
    await visit(page, `/content/news/${menuId('news')}`, '.page.feed .headline-text');
  },
};

/** Returns the heap's size without compiled code, which grows for a long time even if there is no leak. */
async function getDataSize({ devtools }: Tab): Promise<number> {
  const chunks: string[] = [];
  const onChunk = ({ chunk }: { chunk: string }) => chunks.push(chunk);
  devtools.on('HeapProfiler.addHeapSnapshotChunk', onChunk);
  await devtools.send('HeapProfiler.takeHeapSnapshot');
  devtools.off('HeapProfiler.addHeapSnapshotChunk', onChunk);
  const { snapshot, nodes } = JSON.parse(chunks.join(''));
  const fields: string[] = snapshot.meta.node_fields;
  const types: string[] = snapshot.meta.node_types[0];
  const sizeField = fields.indexOf('self_size');
  let size = 0;
  for (let node = 0; node < nodes.length; node += fields.length)
    if (!['code', 'native'].includes(types[nodes[node]])) size += nodes[node + sizeField];
  return size;
}

export async function count(tab: Tab) {
  const { page, devtools } = tab;
  await page.waitForTimeout(2000);
  // Script objects and DOM nodes refer to each other, so a single collection does not free all of them.
  for (let pass = 0; pass < 3; pass += 1) await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters');
  return { heap: usedSize / 1e6, data: (await getDataSize(tab)) / 1e6, nodes, listeners: jsEventListeners };
}

async function measure(stage: Stage, isPhone: boolean, link: Link): Promise<Row> {
  const tab = await stage.openApp(isPhone ? phone : desktop, 'jonas.weber');
  const goRound = async (rounds: number) => {
    for (let round = 0; round < rounds; round += 1)
      for (const open of Object.values(screens)) await open(tab.page, isPhone);
    return count(tab);
  };
  const before = await goRound(FIRST_ROUNDS);
  await tab.setLink(link);
  const after = await goRound(ROUNDS);
  await tab.close();
  return {
    device: isPhone ? 'phone' : 'desktop',
    link,
    heap: `${amount(before.heap, '', 1)} → ${amount(after.heap, 'MB', 1)}`,
    'without compiled code': `${amount(before.data, '', 2)} → ${amount(after.data, 'MB', 2)}`,
    nodes: `${before.nodes} → ${after.nodes}`,
    listeners: `${before.listeners} → ${after.listeners}`,
  };
}

export async function measureMemory(stage: Stage) {
  // In parallel, because no times are measured.
  const rows = await Promise.all(
    [true, false].flatMap(isPhone => linkNames.map(link => measure(stage, isPhone, link))),
  );
  printTable(
    `Before and after ${ROUNDS} rounds through ${Object.keys(screens).join(', ')}; the goal is no growth`,
    rows,
  );
}
