/*
 * Checks the demo backend through its API, from the menu and lists to posts, chat, uploads and
 * search. Each test starts a backend, signs in, and passes the session to its calls, so it can
 * change data without preparing or restoring anything. Most expected counts come from the seeded
 * company, so a change of the seed can require new numbers here. Where a test compares etags, it
 * reads the same data before and after an action, and the order of these calls is what it checks.
 */
import sharp from 'sharp';
import { describe, expect, it } from 'vitest';
import type {
  Conversation,
  ConversationList,
  EntityList,
  MenuItem,
  Post,
  SearchResult,
  User,
} from '../src/foundation/server/records';
import { seedId } from './ids';
import { ORIGIN, startBackend } from './testClient';

/**
 * The addresses are built from the names of seeded records, so renaming one of them in the seed
 * breaks the tests that use it.
 */
const newsPage = `/api/menu/${seedId('menu news')}`;
const chat = `/api/installations/${seedId('installation chat')}/conversations`;
const companyChannel = seedId('installation company');

describe('the menu', () => {
  it('keeps its etag and counts until a marker is removed', async () => {
    const { call, signIn } = startBackend();
    const session = await signIn();
    const read = async () => (await call<MenuItem>('GET /api/menu', { session })).body;
    // Nothing happens between the two reads, so the etag has to stay the same.
    const [first, second] = [await read(), await read()];
    expect(second.etag).toBe(first.etag);

    const news = first.children!.data![0]!;
    const href = news.unreadMarker!.links.delete.href;
    // The three markers below the news add up to 3 + 3 + 1 = 7. Removing the marker of the news
    // clears them all, which is why the label of the whole menu falls from 10 to 10 - 7 = 3.
    expect(news.children!.data!.map(({ unreadMarker }) => unreadMarker?.number)).toEqual([3, 3, 1]);
    expect((await call(`DELETE ${href}`, { session })).status).toBe(204);
    // Removing a marker that is already gone has to succeed as well, so a client can repeat the
    // request.
    expect((await call(`DELETE ${href}`, { session })).status).toBe(204);
    const after = await read();
    expect(after.etag).not.toBe(first.etag);
    expect([first, after].map(({ unreadMarker }) => unreadMarker?.label)).toEqual(['10', '3']);
  });
});

describe('lists', () => {
  it('return all entries through their next links, each once', async () => {
    const { call, signIn } = startBackend();
    const session = await signIn();
    const ids: string[] = [];
    // The first address carries the session in its path and the post type twice. Both types have
    // to be in each next link, or the later pages would list other posts than the first one.
    let next: string | undefined =
      `${newsPage}/posts;wesessid=${session}?postType=articles&postType=pictures&limit=25`;
    let total = 0;
    while (next) {
      const { body }: { body: EntityList<Post> } = await call(`GET ${next}`, { session });
      ids.push(...body.data.map(({ id }) => id));
      total = body.total;
      next = body.links?.next?.href;
      if (next) expect(next).toMatch(new RegExp(`^${ORIGIN}.*postType=articles&postType=pictures$`));
    }
    // With 25 entries per page, more than 70 entries need at least three pages, so a next link is
    // also followed from a page that was itself reached through one.
    expect(total).toBeGreaterThan(70);
    // The set shows that no post is repeated, and the length that none is missing or added. A
    // repeated post that replaces another one would only be noticed by the set.
    expect(new Set(ids).size).toBe(total);
    expect(ids).toHaveLength(total);
    // A limit of 0 asks for the number alone, so there are no entries and no links. This request
    // names no post types but must give the same total, so both have to cover the same posts.
    const { body: count } = await call<EntityList<Post>>(`GET ${newsPage}/posts?limit=0`, { session });
    expect(count).toMatchObject({ data: [], total });
    expect(count.links).toBeUndefined();
  });

  // The second and third filter only differ in their brackets. Without them, "and" binds more
  // tightly than "or", so canteen staff of all locations are found. With them, the location
  // applies to both departments, which leaves out one person: 4 - 1 = 3. The last filter has
  // escaped quotes inside a string, which must be parsed although nobody matches.
  it.each([
    ['profile.location eq "Plant Nord" and profile.department eq "Quality"', 2],
    ['profile.department eq "Canteen" or profile.department eq "IT" and profile.location eq "Plant Nord"', 4],
    [
      '(profile.department eq "Canteen" or profile.department eq "IT") and profile.location eq "Plant Nord"',
      3,
    ],
    ['profile.location eq "\\"quoted\\""', 0],
  ])('filter %s', async (filter, total) => {
    const { call, signIn } = startBackend();
    const session = await signIn();
    const { body } = await call<EntityList<User>>(`GET /api/users?filter=${encodeURIComponent(filter)}`, {
      session,
    });
    expect(body.total).toBe(total);
    // The filter "x eq" lacks its value. It has to be refused, not ignored, since ignoring it
    // would return all users.
    expect((await call('GET /api/users?filter=x%20eq', { session })).status).toBe(400);
  });
});

describe('posts', () => {
  it('are merged when an editor saves them, and cannot be saved by others', async () => {
    const { call, signIn } = startBackend();
    const [reader, editor] = [await signIn(), await signIn('jonas.weber')];
    const create = (session: string) =>
      call<Post>(`POST /api/channels/${companyChannel}/articles`, {
        session,
        body: { contents: { en_US: { title: 'One', teaser: 'Two' }, de_DE: { title: 'Eins' } } },
      });
    expect((await create(reader)).status).toBe(403);
    const { body: draft } = await create(editor);
    const path = `/api/posts/${draft.id}`;
    // For a reader, a draft looks like a post that does not exist. After it is published, the same
    // request returns 200.
    expect((await call(`GET ${path}`, { session: reader })).status).toBe(404);

    // Null removes what it stands for, be it a single field or a whole language. Only the new
    // English title is left of the three texts.
    const change = { contents: { en_US: { title: 'New', teaser: null }, de_DE: null }, published: true };
    const { body: saved } = await call<Post>(`POST ${path}`, { session: editor, body: change });
    expect(saved.contents).toEqual({ en_US: { title: 'New' } });
    // The time has to be strictly later, even if the post is saved in the same millisecond in
    // which it was created.
    expect(saved.updated > draft.updated).toBe(true);
    expect((await call(`GET ${path}`, { session: reader })).status).toBe(200);
    // The reader can see the post by now, so the refusal is 403 and no longer 404.
    expect((await call(`POST ${path}`, { session: reader, body: change })).status).toBe(403);
  });

  it('only have links for actions that are possible', async () => {
    const { call, signIn } = startBackend();
    const session = await signIn();
    const path = `/api/posts/${seedId('post company 1')}`;
    const links = async () => Object.keys((await call<Post>(`GET ${path}`, { session })).body.links);
    await call(`POST ${path}/likes`, { session });
    // The second like must neither fail nor take the first one back. Afterwards the post offers
    // "unlike" in place of "like".
    const repeated = await call(`POST ${path}/likes`, { session });
    expect(repeated.body).toMatchObject({ isLiked: true });
    expect(await links()).toEqual(expect.arrayContaining(['unlike', 'create_bookmark']));
    expect(await links()).not.toContain('like');
  });
});

it('a repeated read receipt does not change the etags of the chat', async () => {
  const { call, signIn } = startBackend();
  const session = await signIn();
  const inbox = async () =>
    (await call<ConversationList>(`GET ${chat}?archived=false&limit=15`, { session })).body;
  const first = await inbox();
  const { id, unreadMessagesCount } = first.data[0]!;
  expect(unreadMessagesCount).toBe(1);
  const receipt = () => call(`POST /api/conversations/${id}/receipts`, { session, body: { type: 'read' } });
  await receipt();
  const read = await inbox();
  expect(read.etag).not.toBe(first.etag);
  // The conversation is already read, so this receipt changes nothing. The list and the single
  // conversation are both compared with the list that was read before it, which also shows that
  // both give a conversation the same etag.
  await receipt();
  const single = await call<Conversation>(`GET /api/conversations/${id}`, { session });
  expect((await inbox()).etag).toBe(read.etag);
  expect(single.body.etag).toBe(read.data[0]!.etag);

  // Messages are sent as a form, not as JSON. The new message has to appear as the last one, in a
  // conversation that is still first in the inbox.
  const form = new FormData();
  form.append('message', 'On my way');
  await call(`POST /api/conversations/${id}/messages`, { session, body: form });
  expect((await inbox()).data[0]).toMatchObject({ id, lastMessage: { parts: [{ body: 'On my way' }] } });
});

it('an uploaded picture is transformed according to its URL, and an invalid one is refused', async () => {
  const { backend, call, signIn } = startBackend();
  const session = await signIn();
  const picture = await sharp({ create: { width: 300, height: 200, channels: 3, background: 'red' } })
    .png()
    .toBuffer();
  // The type and the file name always claim a PNG picture, so the three bytes at the end can only
  // be refused because of their content. The name has an umlaut and a space, which the returned
  // address has to cope with.
  const upload = (part: Uint8Array<ArrayBuffer>) => {
    const body = new FormData();
    body.append('file', new Blob([part], { type: 'image/png' }), 'Büro Plan.png');
    return call<{ resourceInfo: { url: string } }>('POST /api/media', { session, body });
  };
  const { resourceInfo } = (await upload(new Uint8Array(picture))).body;
  // The steps are applied from left to right: 300 × 200 pixels are cropped to 200 × 200, and these
  // are scaled to fill 50 × 40. The ending chooses the format, so "jpg" turns the PNG into a JPEG.
  const address = resourceInfo.url.replace('/upload/', '/upload/c_crop,w_200,h_200/c_fill,w_50,h_40/');
  const answer = await backend.fetch(new Request(address.replace(/png$/, 'jpg')));
  const { width, height, format } = await sharp(await answer.arrayBuffer()).metadata();
  expect({ width, height, format }).toEqual({ width: 50, height: 40, format: 'jpeg' });
  expect((await upload(new Uint8Array([1, 2, 3]))).body).toMatchObject({ identifier: 40003 });
});

it('the search has several pages, and does not find posts of restricted channels', async () => {
  const { call, signIn } = startBackend();
  const search = async (identifier: string, body: object) =>
    (await call<SearchResult>('POST /api/search', { session: await signIn(identifier), body })).body;
  const request = { types: ['post'], limit: 4, q: 'hangar' };
  const first = await search('ada.brandt', request);
  // The first answer contains the complete body for the next page. Two pages of 4 entries must
  // give 8 different ids. Each search signs in again, so the paging cannot depend on the session.
  const second = await search('ada.brandt', first.nextRequest);
  const ids = [...first.entries, ...second.entries].map(({ id }) => id);
  expect(new Set(ids).size).toBe(8);
  // Both users send the same request. The one result of the second user proves that the post
  // exists and is only hidden from the first.
  const secret = { ...request, q: 'budget for six more' };
  expect(
    [await search('ada.brandt', secret), await search('samuel.osei', secret)].map(({ total }) => total),
  ).toEqual([0, 1]);
});
