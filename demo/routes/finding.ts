/** Search, the apps of the launchpad, and the notification centre. */
import type { Locale, NotificationInbox, SearchRequest } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import { invalidParameter, notFound } from '../http/errors';
import { cursorPage, listPage } from '../http/lists';
import { search } from '../rules/search';
import { type DemoState, type Person, stamp, userLocale } from '../state';

export function findingRoutes(api: Api) {
  api.visitor('POST', '/api/search', ({ state, reader, body }) =>
    search(state, reader, body as unknown as SearchRequest),
  );
  api.visitor('POST', '/api/search/multi', call => {
    const { requests } = call.body;
    const q = call.text('q') ?? '';
    if (!Array.isArray(requests)) throw invalidParameter('requests');
    // The shared text comes last in the spread and therefore replaces a q in the individual
    // requests. Without one, each search runs with an empty text.
    return requests.map((request: SearchRequest) => search(call.state, call.reader, { ...request, q }));
  });

  api.user('GET', '/api/launchpad/apps', call => listPage(call, call.state.apps, app => app));

  api.user('GET', '/api/notifications/inbox', (call): NotificationInbox => {
    const { state, me } = call;
    const created = notificationsOf(state, me);
    const isByUpdate = call.query('orderBy') === 'updated';
    // Sorts a copy, because created must stay in order of creation: the count of unseen entries
    // and newestId below depend on it.
    const entries = isByUpdate
      ? [...created].sort((one, other) => other.updatedAt.localeCompare(one.updatedAt))
      : created;
    const page = cursorPage(entries, call.number('limit'), call.query('cursor'));
    // The position of the last seen entry equals the number of newer ones. If it is the third in
    // the list, the index is 2 and two entries are unseen. Without a match the index is -1, and
    // the entries that have not been read are counted instead.
    const seen = created.findIndex(({ id }) => id === state.notificationsSeen[me.id]);
    const locale = userLocale(state, me);
    /** Only returns one language, because the app shows the first text. */
    const pick = (texts: { [locale: Locale]: string } = {}) => ({ [locale]: texts[locale] ?? texts.en_US });
    return {
      data: page.data.map(({ userID, content, ...entry }) => ({
        ...entry,
        content: { ...content, caption: pick(content.caption), text: pick(content.text) },
      })),
      ...(page.cursor && { cursor: page.cursor }),
      unseen: seen < 0 ? created.filter(({ readAt }) => !readAt).length : seen,
      ...(created[0] && { newestId: created[0].id }),
    };
  });

  api.user('POST', '/api/notifications/inbox/receipts', call => {
    const { state, me } = call;
    if (call.required('type') !== 'seen') throw invalidParameter('type');
    const newestId = call.required('newestId');
    // Accepts only an ID from the caller's own list. With another one, the inbox would find no
    // match and fall back to counting unread entries.
    if (!notificationsOf(state, me).some(({ id }) => id === newestId)) throw notFound('notification');
    state.notificationsSeen[me.id] = newestId;
  });

  api.user('POST', '/api/notifications/inbox/:id/receipts', call => {
    const { state, me } = call;
    const type = call.required('type');
    if (type !== 'read' && type !== 'unread') throw invalidParameter('type');
    const entry = notificationsOf(state, me).find(({ id }) => id === call.param('id'));
    if (!entry) throw notFound('notification');
    // Marking an entry as read or unread also counts as an update, so it moves to the front when
    // the inbox is ordered by update. Its place by creation and the number of unseen entries after
    // a seen receipt do not depend on this.
    entry.updatedAt = stamp(state);
    entry.readAt = type === 'read' ? entry.updatedAt : undefined;
  });
}

/** Returns the person's notifications, newest first. */
const notificationsOf = (state: DemoState, person: Person) =>
  state.notifications
    .filter(({ userID }) => userID === person.id)
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
