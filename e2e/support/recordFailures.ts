/**
 * For each failed browser test: saves a screenshot of every open page, and a trace of the second attempt. Other attempts
 * are not traced, because that makes them slower.
 */
import { rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import type { BrowserContext } from 'playwright-core';
import { afterEach, beforeEach, type TestContext } from 'vitest';
import { contextWatchers } from './app';

const contexts = new Set<BrowserContext>();
let isTracing = false;

contextWatchers.add(async context => {
  contexts.add(context);
  context.on('close', () => contexts.delete(context));
  if (isTracing) await startTrace(context);
});

const startTrace = (context: BrowserContext) => context.tracing.start({ screenshots: true, snapshots: true });

const folderOf = ({ name, file }: TestContext['task']) =>
  join(
    '.cache/failed-tests',
    basename(file.name, '.e2e.ts'),
    name.replace(/[^\p{L}\p{N}]+/gu, '-').slice(0, 100),
  );

beforeEach(async ({ task }) => {
  isTracing = !!task.result?.retryCount;
  if (isTracing) await Promise.all([...contexts].map(startTrace));
  else await rm(folderOf(task), { recursive: true, force: true });
});

afterEach(async ({ task }) => {
  const hasFailed = task.result?.state === 'fail';
  const attempt = `attempt-${(task.result?.retryCount ?? 0) + 1}`;
  const save = async (context: BrowserContext, index: number) => {
    const path = join(folderOf(task), `${attempt}-${index + 1}`);
    const pages = hasFailed ? context.pages() : [];
    for (const [number, page] of pages.entries())
      await page.screenshot({ path: `${path}-${number + 1}.png`, timeout: 5000 }).catch(() => undefined);
    if (isTracing) await context.tracing.stop(hasFailed ? { path: `${path}.zip` } : {});
  };
  // A page that no longer responds must not hide why the test has failed.
  await Promise.allSettled([...contexts].map(save));
});
