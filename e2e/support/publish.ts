/** Publishes posts with API requests, while another user is reading. */
import { accounts } from '../../demo/accounts.json';
import { installationId } from '../../demo/data/installations';
import type { Demo } from '../../demo/server';

/**
 * Signs in to the demo's API with an account of the given role, then creates the posts with that
 * session. No browser is involved, so a page opened by another user stays as it is meanwhile. Any
 * refused request throws with the answer's text, and posts created before it remain.
 */
interface NewPost {
  channel: string;
  contents: object;
}

/** Returns the ids of the posts. */
export async function publish({ apiURL }: Demo, posts: NewPost[], role = 'editor') {
  const send = async (path: string, body: object, session = '') => {
    const headers = { 'Content-Type': 'application/json', 'Trovane-Session': session };
    const answer = await fetch(apiURL + path, { method: 'POST', headers, body: JSON.stringify(body) });
    if (!answer.ok) throw new Error(await answer.text());
    return answer.json();
  };
  const author = accounts.find(account => account.role === role);
  const { sessionID } = await send('/api/sessions', {
    identifier: author?.userName,
    secret: author?.password,
  });
  const ids: string[] = [];
  // Posts are sent one after another, so the ids have the order of `posts`, and the last one is
  // created last.
  for (const { channel, contents } of posts) {
    const body = { contents: { en_US: contents }, published: true };
    ids.push((await send(`/api/channels/${installationId(channel)}/articles`, body, sessionID)).id);
  }
  return ids;
}
