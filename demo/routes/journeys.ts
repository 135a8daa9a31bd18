/** The posts of a journey, their previews, and read receipts. */
import type { JourneyPost } from '../../src/foundation/server/records';
import { JOURNEY } from '../data/journey';
import { atHour, DAY } from '../data/times';
import type { Api } from '../http/api';
import type { UserCall } from '../http/call';
import { invalidParameter, notFound } from '../http/errors';
import { userLocale } from '../state';

function findStep(call: UserCall) {
  const step = JOURNEY.find(({ id }) => id === call.param('id'));
  if (!step) throw notFound('post');
  return step;
}

/**
 * A `locale` in the query takes precedence over the language of the user. Every locale that starts
 * with `de`, such as `de_AT`, gets the German text, and all others get the English one.
 */
function postRecord(call: UserCall): JourneyPost {
  const { id, contents } = findStep(call);
  const locale = call.query('locale') ?? userLocale(call.state, call.me);
  return { postId: id, ...(locale.startsWith('de') ? contents.de_DE : contents.en_US) };
}

export function journeyRoutes(api: Api) {
  api.user('GET', '/api/journey/posts/:id', call => {
    // A step is due at hour 8, its number of days after the account was created. For an account
    // created on 1 March, a step of day 3 is due on 4 March. If that still lies ahead, `Math.min`
    // below puts the current time in its place, so `receivedAt` is not in the future.
    const due = atHour(new Date(Date.parse(call.me.created) + findStep(call).day * DAY), 8);
    return { ...postRecord(call), receivedAt: new Date(Math.min(due.getTime(), Date.now())).toISOString() };
  });
  api.user('GET', '/api/journey/posts/:id/preview', postRecord);
  // Checks the type and that the post exists, then answers without content. No receipt is stored.
  api.user('POST', '/api/journey/posts/:id/receipts', call => {
    if (call.required('type') !== 'visited') throw invalidParameter('type');
    findStep(call);
  });
}
