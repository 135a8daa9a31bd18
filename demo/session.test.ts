/*
 * These tests drive the demo backend through real requests and check how a session is found,
 * protected, ended and handed out, and which steps can stand between signing in and a usable app.
 * Each test starts its own backend and mostly passes the session id from one answer into the next
 * request, so the calls within a test depend on their order. The last test does without a session
 * and reads with the public token instead.
 */
import { describe, expect, it } from 'vitest';
import type { Channel, EntityList, ErrorRecord, Post, SessionInfo } from '../src/foundation/server/records';
import accountFile from './accounts.json';
import { seedId } from './ids';
import { ORIGIN, startBackend } from './testClient';

const companyNews = `/api/channels/${seedId('installation company')}/articles`;

describe('the session of a request', () => {
  it('is read from the header, the path or the cookie, in this order', async () => {
    // Two people are signed in so that the first name in the answer tells which of the competing
    // ids was used. The cookie belongs to Jonas and is also sent with the first two requests, so
    // "Ada" there means that the header or the path won over it.
    const { call, signIn } = startBackend();
    const [ada, jonas] = [await signIn('ada.brandt'), await signIn('jonas.weber')];
    const cookie = { Cookie: `kvor_session=${jonas}` };
    const names = [
      await call<SessionInfo>('GET /auth/discover', { session: ada, headers: cookie }),
      await call<SessionInfo>(`GET /auth/discover;wesessid=${ada}?limit=1`, { headers: cookie }),
      await call<SessionInfo>('GET /auth/discover', { headers: cookie }),
      await call<SessionInfo>('GET /auth/discover', { session: 'unknown' }),
    ].map(({ body }) => body.user?.firstName);
    // An unknown id is not an error for this endpoint: the body merely has no user, hence the
    // undefined at the end. The menu, in contrast, answers a request without a session with an
    // error record.
    expect(names).toEqual(['Ada', 'Ada', 'Jonas', undefined]);
    expect((await call('GET /api/menu')).body.type).toBe('SessionInvalidException');
  });

  it('only needs the CSRF token for writes if it is in a cookie', async () => {
    const { call, signIn } = startBackend();
    const session = await signIn();
    const headers = { Cookie: `kvor_session=${session}` };
    const body = { preventTracking: true };
    // The first write sends only the cookie. Its refusal carries the CSRF token in the body, so a
    // client can repeat the same request with that token and needs no separate call to fetch it.
    const refused = await call('POST /api/users/me/config', { headers, body });
    expect(refused).toMatchObject({ status: 403, body: { type: 'AccessDeniedException' } });
    const token = { ...headers, 'X-Csrf-Token': refused.body.csrfToken! };
    expect((await call('POST /api/users/me/config', { headers: token, body })).status).toBe(204);
    // The cookie is still sent here, without a token. The write passes because the session id is
    // also in the path, which takes precedence over the cookie.
    expect((await call(`POST /api/users/me/config;wesessid=${session}`, { headers, body })).status).toBe(204);
    // DELETE counts as a write too, so a cookie alone cannot end the session.
    expect((await call('DELETE /api/sessions', { headers })).status).toBe(403);
  });

  it("can be ended without the user's other sessions", async () => {
    const { call, signIn } = startBackend();
    // Signing in twice as the same person has to give two independent sessions. If the second
    // sign-in reused the first id, the desktop would be signed out together with the phone.
    const [phone, desktop] = [await signIn(), await signIn()];
    expect((await call('DELETE /api/sessions', { session: phone })).status).toBe(204);
    expect((await call('GET /api/menu', { session: phone })).status).toBe(401);
    expect((await call('GET /api/menu', { session: desktop })).status).toBe(200);
  });

  it('is only returned to origins of the app', async () => {
    const { call } = startBackend({ appOrigins: ['https://app.kvor.example'] });
    const attempt = (returnURL: string) =>
      call('POST /demo/provider', { body: new URLSearchParams({ returnURL, account: 'ada.brandt' }) });
    const welcome = await attempt('https://app.kvor.example/?a=1');
    // The return URL already has a query, so the session id must be appended with "&" and "a=1"
    // must survive. The Location header can be read because the test client does not follow
    // redirects.
    expect(welcome.headers.get('Location')).toMatch(/^https:\/\/app\.kvor\.example\/\?a=1&sessionID=[\w-]+$/);
    // This host begins with the complete allowed origin, so a mere comparison of prefixes would
    // accept it. The 400 shows that the origin is compared as a whole.
    expect((await attempt('https://app.kvor.example.evil.example/')).status).toBe(400);

    const from = async (Origin: string) => (await call('GET /api/menu', { headers: { Origin } })).headers;
    expect((await from('https://app.kvor.example')).get('Access-Control-Allow-Origin')).toBe(
      'https://app.kvor.example',
    );
    // For a foreign origin the header is missing altogether, and the browser then keeps the answer
    // from the calling page.
    expect((await from('https://evil.example')).has('Access-Control-Allow-Origin')).toBe(false);
    expect((await call('OPTIONS /api/menu', { headers: { Origin: ORIGIN } })).status).toBe(204);
  });
});

describe('steps before the app opens', () => {
  it('an invitation leads through the profile to a full session with the same id', async () => {
    const { call } = startBackend();
    const body = { slug: 'k-vor', secret: accountFile.accessCodes[0] };
    // The 403 is an intermediate step and not a dead end: its body brings a session id and a link
    // for the missing input. Until that input is sent, the id opens nothing else, as the menu
    // request below shows.
    const { status, body: step } = await call('POST /api/sessions', { body });
    expect({ status, type: step.type }).toEqual({ status: 403, type: 'InputRequiredException' });
    const session = step.sessionID;
    expect((await call('GET /api/menu', { session })).body.type).toBe('InputRequiredException');

    const { href, method, parameters = {} } = step.links!.update!;
    // The form is filled in from the link itself. Parameters with a known value are sent back
    // unchanged, and those without one get the new secret, so the test need not know the names of
    // the fields.
    const values = Object.fromEntries(
      Object.entries(parameters).map(([name, { value }]) => [name, value ?? 'a long new secret']),
    );
    expect((await call(`${method} ${href}`, { session, body: values })).status).toBe(200);
    const { body: info } = await call<SessionInfo>('GET /auth/discover', { session });
    expect(info).toMatchObject({ sessionID: session, user: { status: 'activated' } });
  });

  it('after a recovery, only the password can be changed at first', async () => {
    const { call, signIn } = startBackend();
    const identifier = 'ada.brandt@kvor.example';
    // The first request names only the person. The code is sent in a later request to the same
    // endpoint, and one wrong code in between must not use up the right one.
    await call('POST /api/recoveries', { body: { identifier } });
    const wrong = await call('POST /api/recoveries', { body: { identifier, recoveryCode: '1' } });
    expect(wrong.body.type).toBe('InvalidVerificationCodeException');
    const recoveryCode = accountFile.mailedCode;
    const { body: step } = await call('POST /api/recoveries', { body: { identifier, recoveryCode } });
    expect(step.type).toBe('PasswordRequiredException');

    const session = step.sessionID;
    // The other user name is sent along on purpose. The answer still has "ada.brandt", so at this
    // step a change of the name is ignored while the password is accepted.
    const change = (secret: string) =>
      call('POST /api/users/me', { session, body: { secret, userName: 'somebody.else' } });
    expect((await change('short')).body.identifier).toBe(40002);
    expect((await change('a much longer secret')).body).toMatchObject({ userName: { value: 'ada.brandt' } });
    // The session from the recovery becomes a full one as soon as the password is changed, without
    // another sign-in.
    expect((await call('GET /api/menu', { session })).status).toBe(200);
    // The helper signs in with the password from the accounts file, which no longer fits, so the
    // answer has no session id.
    expect(await signIn()).toBeUndefined();
  });

  it('unconfirmed terms stop every call until they are accepted', async () => {
    const { backend, call, signIn } = startBackend();
    const session = await signIn();
    // The setting is switched on after the sign-in, so the test covers a session that was already
    // open. Accepting the terms releases that same session.
    backend.control({ legalConfirmation: true });
    const stopped = await call<ErrorRecord>('GET /auth/discover', { session });
    expect(stopped.body).toMatchObject({
      type: 'LegalNotificationNotConfirmedException',
      sessionID: session,
    });
    const body = { acceptedLegalNotification: true, acceptedDocuments: null };
    await call('POST /api/users/me/config', { session, body });
    expect((await call('GET /api/menu', { session })).status).toBe(200);
  });
});

it('visitors of the public area can read public posts, but no lists of people', async () => {
  const { call } = startBackend({ publicArea: true });
  const token = 'token=kvor-public-area';
  const { body } = await call<EntityList<Post>>(`GET ${companyNews}?limit=1&${token}`);
  expect(body.data).toHaveLength(1);
  // The token is not repeated in the link to the next page, so a client has to add it to each
  // request itself.
  expect(body.links?.next?.href).not.toContain('token');
  const plantNord = `/api/channels/${seedId('installation nord')}/articles`;
  // The three refusals differ: a channel outside the public area looks as if it did not exist
  // (404), the likes of a readable post would reveal people (401), and even the public channel
  // needs the token (401).
  const refused = [`${plantNord}?${token}`, `/api/posts/${body.data[0]!.id}/likes?${token}`, companyNews];
  // The requests run at the same time, but Promise.all keeps the order of the paths, so each
  // status can be compared by position.
  const statuses = await Promise.all(refused.map(async path => (await call<Channel>(`GET ${path}`)).status));
  expect(statuses).toEqual([404, 401, 401]);
});
