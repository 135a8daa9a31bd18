/*
 * Deferreds that the tests settle by hand decide when each module's initialisation ends, which
 * makes the order of the registry's steps observable. Between steps the tests yield to the timer
 * queue, because the registry works through its pending list and resolves its loads in timeouts.
 */
import { expect, test, vi } from 'vitest';
import { Deferred } from './Deferred';
import { growlStore } from './growlStore';
import { logger } from './logger';
import { zura } from './zura';

const turn = () => new Promise(resolve => setTimeout(resolve, 0));

test('the app starts once all modules before it have settled, even if one of them failed', async () => {
  vi.spyOn(logger, 'error').mockReturnValue();
  const [texts, session] = [new Deferred(), new Deferred()];
  const start = vi.fn();
  const order: string[] = [];
  const manager = zura.deploy('we.sample.manager', () => {
    zura.initialize(() => {
      // From here on, the module is available under its name.
      order.push((we as unknown as { sample: { manager: { id: string } } }).sample.manager.id);
      return session;
    });
    return { id: 'manager' };
  });
  // Outside `deploy` this only remembers the initialiser; `setModule` with `true` then runs it,
  // which queues `texts` behind `session`.
  zura.initialize(() => texts);
  zura.setModule('we.sample.texts', {}, true);
  zura.initialize(start, true);

  // The failure is logged and the queue moves on to `texts`, which still holds `start` back.
  session.reject('no connection');
  await turn();
  expect([order, start.mock.calls.length]).toEqual([['manager'], 0]);
  texts.resolve();
  await turn();
  await turn();
  expect(start).toHaveBeenCalledTimes(1);

  // The name keeps the first value, but the second module still receives its own.
  expect(zura.deploy('we.sample.manager', () => ({ id: 'other' })).id).toBe('other');
  expect((we as unknown as { sample: { manager: unknown } }).sample.manager).toBe(manager);
});

test('`loadJS` waits until the modules are ready, and shows an error when a bundle cannot be loaded', async () => {
  const show = vi.fn();
  growlStore.set({ show });
  const ready = new Deferred();
  const loaded = vi.fn();
  // `_dfd` is where `deploy` leaves a module's running initialisation, and `loadJS` looks for it
  // on the default export.
  const module = { default: { _dfd: ready } };
  zura.loadJS(Promise.resolve(module), Promise.resolve({})).done(loaded);
  await turn();
  expect(loaded).not.toHaveBeenCalled();
  // A failed initialisation also ends the wait, so the modules are still delivered.
  ready.reject('failed');
  await turn();
  expect(loaded).toHaveBeenCalledWith([module, {}]);

  // The beginning of the message identifies a lost bundle. The error "other" lacks it, hence one
  // message for two failures.
  const lost = Object.assign(new Error('Loading chunk 7 failed after 3 retries.'), { type: 'error' });
  await expect(zura.loadJS(Promise.reject(lost))).rejects.toBe(lost);
  await expect(zura.loadJS(Promise.reject(new Error('other')))).rejects.toThrow('other');
  expect(show.mock.calls).toEqual([[{ type: 'req-abort-bad-connection' }]]);
});
