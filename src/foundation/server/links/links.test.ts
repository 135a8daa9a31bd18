import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '../../app/Deferred';
import { linksStore } from './LinksStore';
import { parseLinkUrl } from './parseLinkUrl';

const call = vi.fn();
beforeEach(() => {
  call.mockReset().mockReturnValue(new Deferred<unknown>().resolve('done').promise());
  we.api = { call } as unknown as typeof we.api;
});

const href = 'https://backend.example/api/users/me?full=1';
const entity = {
  ref: 'u1',
  sessionID: 's',
  links: {
    update: { href, method: 'POST', parameters: { firstName: { value: 'Ada' }, lastName: {} } },
    delete: { href, parameters: null },
    relative: { href: '/api/users/me' },
    choose: {
      href,
      parameters: [
        { id: 'a', enum: [1, 2] },
        { id: 'b', enum: ['x', 'y'] },
      ],
    },
  },
};

test("performing a link sends the declared values, overridden by the caller's, with the session of the record", async () => {
  const actions = linksStore.addLinksFromEntity(entity).map(link => link.action);
  expect(actions).toEqual(['choose', 'delete', 'relative', 'update']);
  await linksStore.getLink('u1', 'update')?.performPromise({ firstName: null });
  expect(call).toHaveBeenCalledWith(
    'api/users/me?full=1',
    { firstName: null, lastName: undefined, sessionID: 's' },
    {
      apiPath: '',
      baseURL: 'https://backend.example',
      type: 'POST',
      contentType: 'application/json; charset=UTF-8',
    },
    false,
  );
  linksStore.performAction(entity, 'update');
  expect(call.mock.lastCall?.[1]).toEqual({ firstName: 'Ada', lastName: undefined });
  linksStore.performAction(entity, 'delete');
  expect(call.mock.lastCall?.[1]).toEqual({});
});

test('sends nothing for missing or invalid links', async () => {
  expect(linksStore.performAction(entity, 'relative')?.state()).toBe('rejected');
  expect(linksStore.performAction(entity, 'none')).toBeNull();
  await expect(linksStore.performActionPromise(entity, 'none')).rejects.toBe('Link not found');
  expect(linksStore.addLinksFromEntity({ links: entity.links })).toEqual([]);
  expect(call).not.toHaveBeenCalled();
});

test('creates one call per combination of allowed values, varying the first parameter fastest', () => {
  for (const perform of linksStore.getEnumCalls(entity, 'choose')) perform({ c: 3 });
  expect(call.mock.calls.map(([, params]) => [params.a, params.b, params.c])).toEqual([
    [1, 'x', 3],
    [2, 'x', 3],
    [1, 'y', 3],
    [2, 'y', 3],
  ]);
});

test('splits a URL into its parts', () => {
  expect(parseLinkUrl('https://a.example:4000/p?q=1#f')).toMatchObject({
    scheme: 'https',
    host: 'a.example:4000',
    path: '/p',
    query: 'q=1',
    fragment: 'f',
  });
  expect(['/p', 'mailto:a@b.example', ''].map(parseLinkUrl)).toEqual([null, null, null]);
});
