/** One app, backend and browser for all tests of a file. */
import { afterAll, afterEach, beforeAll } from 'vitest';
import { startApp, type TestApp } from './app';

interface Options {
  /** Changes to the demo's feature flags, such as "+accessibility". */
  flags?: string;
  /** After each test its pages are closed and the demo is reset. */
  isolate?: boolean;
}

/** The result is filled before the file's own hooks run. Errors that escaped a page fail the file at its end. */
export function appForFile({ flags, isolate }: Options = {}): TestApp {
  const app = {} as TestApp;
  const setFlags = () => flags && app.demo.control({ flags });
  beforeAll(async () => {
    Object.assign(app, await startApp());
    setFlags();
  });
  if (isolate)
    afterEach(async () => {
      await Promise.all(app.browser.contexts().map(context => context.close()));
      app.demo.control({ reset: true });
      setFlags();
    });
  afterAll(() => app.close?.());
  return app;
}
