/*
 * Checks what a save leaves behind when a proxy spoils its response. Failures are set through the
 * /demo page, names are saved, and the stored name is read back. The HTML page stands for a save
 * that never reached the backend, the closed connection for one that did.
 */
import { expect, test } from 'vitest';
import type { User } from '../../src/foundation/server/records';
import { startBackend } from '../testClient';

const { call, signIn } = startBackend();

test('plays a proxy that responds with a page, or closes the connection after a request was carried out', async () => {
  const session = await signIn();
  const save = (firstName: string) =>
    call<User | string>('POST /api/users/me', { session, body: { firstName } });
  const name = async () => (await call<User>('GET /api/users/me', { session })).body.firstName;

  await call('GET /demo?fail=/api/users:html&every=2');
  expect((await save('One')).body).toMatchObject({ firstName: 'One' });
  const page = await save('Two');
  expect([page.status, page.headers.get('Content-Type')]).toEqual([200, 'text/html; charset=utf-8']);
  // This is the third matching request, so with every=2 it gets a real answer.
  expect(await name()).toBe('One');

  await call('GET /demo?fail=/api/users:closed');
  await expect(save('Three')).rejects.toBeTruthy();
  // Cleared first, or reading the name would be cut off too.
  await call('GET /demo?fail=');
  expect(await name()).toBe('Three');
});
