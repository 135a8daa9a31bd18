/*
 * Tests the API classes down to the request that reaches the runtime adapter. Its fetch is
 * replaced by a stub that records method and address and answers from a table, so each test fills
 * the table, makes calls and compares the recorded requests or the results. The table, the record
 * and the unread mock are renewed before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { FlagMgr } from '../../app/FlagMgr';
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import { WebFileHandle } from '../../runtime/web/WebFileHandle';
import { MediaApi } from './MediaApi';
import { MenuApi } from './MenuApi';
import { NewsApi } from './NewsApi';

/** Responses by path; requests are recorded. */
let answers: Record<string, unknown>;
/**
 * Holds method, path and query in the order sent, for example "GET /api/menu/m?platform=web".
 */
let asked: string[];
/**
 * The stub reads both variables at call time, so a test may assign new ones midway. A path without
 * an answer gets a JSON null, not an error.
 */
const send = vi.spyOn(getRuntimeAdapter(), 'fetch').mockImplementation(async ({ method, url }) => {
  asked.push(`${method} ${url.pathname}${url.search}`);
  return Response.json(answers[url.pathname] ?? null);
});
const handleUnread = vi.fn();

beforeEach(() => {
  answers = {};
  asked = [];
  // The mock is shared by the tests, so calls left from an earlier one would break the check that
  // it was not called.
  handleUnread.mockReset();
  trovane.unreadManager = { handleUnread };
});

test('posts of a channel include the channel, and only the first page marks it as read', async () => {
  const channel = { id: 'c', unreadMarker: { ref: 'm' } };
  answers = {
    '/api/channels/c/articles': { total: 30, data: [{ id: 'p' }] },
    '/api/installations/c': channel,
    '/api/channels/empty/articles': { total: 0, data: [] },
  };
  const news = new NewsApi();
  const options = { handleUnreadMarkers: true };
  // Offset 20 is a later page: the posts still get their channel, but the marker must stay.
  expect((await news.getChannelPosts('c', { offset: 20 }, options)).data).toEqual([{ id: 'p', channel }]);
  expect(handleUnread).not.toHaveBeenCalled();
  await news.getChannelPosts('c', { offset: 0 }, options);
  expect(handleUnread).toHaveBeenCalledWith(channel.unreadMarker);

  // Discards the requests recorded so far, so that the next check sees only those for the empty
  // channel.
  asked = [];
  await news.getChannelPosts('empty');
  // A total of 0 must end the call after one request, without loading the channel.
  expect(asked).toEqual(['GET /api/channels/empty/articles']);
});

test('merges the posts of all channels of a dashboard into one list', async () => {
  answers = {
    '/api/menu/m': { id: 'm' },
    '/api/menu/m/dashboard': {
      total: 9,
      data: [{ articles: { data: [1, 2, 3] } }, {}, { articles: { data: [4, 5] } }],
    },
  };
  // The lists hold 3, none and 2 posts, so the total is 5 and the dashboard's 9 is not used.
  expect(await new NewsApi().getNewsPagePosts('m', 'dashboard')).toEqual({ total: 5, data: [1, 2, 3, 4, 5] });
});

test('menu requests send the platform, which the caller can override', async () => {
  await new MenuApi().getMenuItem('m');
  await new MenuApi().getNewsPagePosts('m', { platform: 'ios' });
  expect(asked).toEqual(['GET /api/menu/m?platform=web', 'GET /api/menu/m/posts?platform=ios']);
});

test('an id cannot change the path or the filter', async () => {
  // The id ".." would step up one level in the path, so the call must reject before a request is
  // sent, as the empty record shows.
  await expect(new NewsApi().getPost('..')).rejects.toThrow();
  expect(asked).toEqual([]);
  await new NewsApi().getStats('x" or post.id eq "y');
  // The quotes from the id arrive escaped, so the filter is still one comparison with one string.
  expect(send.mock.lastCall?.[0].url.searchParams.get('filter')).toBe('post.id eq "x\\" or post.id eq \\"y"');
});

test('uploads files to the media store, and videos to the video service if the branch has one', async () => {
  const media = MediaApi.getInstance();
  const file = (type: string, name = '') => new WebFileHandle(new Blob(['x'], { type }), name);
  // Reads the header of the latest request, so the upload must be awaited first.
  const meta = () => JSON.parse(send.mock.lastCall?.[0].headers.get('Trovane-Media-Meta') ?? '');
  await media.upload(file('application/pdf', 'Büro Plan.pdf'));
  expect(meta()).toEqual({ type: 'raw', fileName: 'B%C3%BCro%20Plan.pdf' });
  // The file has no name, so its type "image" takes the place of one.
  await media.upload(file('image/png'));
  expect(meta()).toEqual({ type: 'image', fileName: 'image' });

  // From here on videos cause a configuration request; the uploads above are not videos and never
  // get that far.
  FlagMgr.setDeployedFlags(['moving_image']);
  // The string "true" is not the boolean, so the video must still go to the media store.
  answers['/api/movingimage/config'] = { uploadEnabled: 'true' };
  asked = [];
  await media.upload(file('video/mp4'));
  expect(asked).toEqual(['GET /api/movingimage/config', 'POST /api/media']);

  answers['/api/movingimage/config'] = { uploadEnabled: true };
  answers['/api/movingimage/upload'] = { uploadId: 'u', uploadUrl: 'https://videos.example' };
  asked = [];
  await media.upload(new WebFileHandle(new Blob([], { type: 'video/mp4' })));
  // The configuration request is skipped. The two that remain start and finish the upload, the
  // second with the id from the first response in its path.
  expect(asked.slice(1)).toEqual(['POST /api/movingimage/upload', 'POST /api/movingimage/upload/u']);
});
