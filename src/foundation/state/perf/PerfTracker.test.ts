// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import { LocalStore } from '../storage/LocalStore';
import { PerfMeasure, PerfTracker } from './PerfTracker';

// Follows measurements from start to request with a stubbed `fetch`, first without the feature
// flag and then with it. Sending also needs the service's URL, so that is set at the beginning.
test('measures and sends timings only for users with the feature flag, including the start of the app', async () => {
  const sent: { type: string; context: object; uuid: string }[] = [];
  App.system.webURLs.merla = 'https://performance.example';
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    expect(address).toBe('https://performance.example/event');
    sent.push(JSON.parse(String(body)));
    return new Response();
  });
  // A built-in measure is stored even while tracking is off; `render_widgets` is not, so finishing
  // it later finds no start and sends nothing.
  const appInit = PerfTracker.start(PerfMeasure.APP_INIT);
  const early = PerfTracker.start('render_widgets');
  expect(early).toMatch(/^render_widgets#[\w-]{10}$/);
  PerfTracker.finish(early);

  FlagMgr.addUserFlag(FeatureFlag.MERLA);
  PerfTracker.finish(early);
  PerfTracker.finish(appInit);
  const later = PerfTracker.start('fetch_menu_item', 'm1');
  PerfTracker.finishPaint(later, { size: 5 });
  // Reports wait for an idle moment, and the second request for the first response.
  await vi.waitFor(() => expect(sent).toHaveLength(2));

  expect(sent.map(({ type }) => type)).toEqual(['app_init', 'fetch_menu_item']);
  expect(sent[1].context).toEqual({ size: 5 });
  expect(sent[0].uuid).toMatch(/^[\w-]{42}$/);
  expect(sent[1].uuid).toBe(sent[0].uuid);
  LocalStore.clear();
  // The client id has to survive clearing the store.
  expect(LocalStore.getItem('merla_ID')).toBe(sent[0].uuid);
});
