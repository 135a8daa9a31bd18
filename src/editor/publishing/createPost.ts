/** Creates an editor's post, only once even if a response is lost and the user changes the post before trying again. */
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import { createOnce } from '~/foundation/server/api/createOnce';
import { loadSince } from '~/foundation/server/api/loadSince';
import type { Id, Post } from '~/foundation/server/records';
import { store } from '~/foundation/state/store/store';
import type { FieldValue, FormChangeSet, LocaleContents } from '../FormContents';

interface PostBody {
  contents: FormChangeSet;
  published?: unknown;
  notificationChannels?: unknown;
}

/** What one editor has sent so far. */
export interface PostAttempts {
  bodies: PostBody[];
  /** The post that an earlier attempt has created, although its response was lost. */
  created?: Post;
}

/** The calls run through `run`, so that closing the editor aborts them. */
export async function createPost(
  channelID: Id,
  body: PostBody,
  attempts: PostAttempts,
  run: <Result>(call: ApiCall<Result>) => Promise<Result>,
): Promise<Post> {
  const { bodies } = attempts;
  bodies.push(body);
  if (!attempts.created) {
    const matches = (post: Post) => isOwn(post) && bodies.some(({ contents }) => hasContents(post, contents));
    const former = Object.values(store.getState().post.posts).filter(matches);
    let hasResponse = false;
    const post = await createOnce<Post, Promise<Post>>({
      key: `${channelID} ${JSON.stringify(bodies[0].contents)}`,
      async send() {
        const created = await run(we.api.createArticle(channelID, body));
        hasResponse = true;
        return created;
      },
      async getNewest(since) {
        const newest = await run(we.api.getChannelArticles(channelID, { limit: 10 }));
        return { data: await loadSince(since, newest, getTime, run) };
      },
      matches,
      getTime,
      since: former.length
        ? Math.max(...former.map(post => Date.parse(getTime(post) ?? '') || 0))
        : undefined,
    });
    const isUnchanged = bodies.every(earlier => JSON.stringify(earlier) === JSON.stringify(body));
    if (hasResponse || isUnchanged) return post;
    attempts.created = post;
  }
  // It is already published, and its readers are notified.
  const { published, notificationChannels, ...changes } = body;
  const contents = replaceContents(bodies, body.contents);
  try {
    return await run(we.api.updateArticle(attempts.created.id, { ...changes, contents }));
  } catch (error) {
    if ((error as ApiError | undefined)?.type !== 'NotFoundException') throw error;
    // A colleague has deleted it meanwhile.
    attempts.bodies = [];
    attempts.created = undefined;
    return createPost(channelID, body, attempts, run);
  }
}

const getTime = ({ published }: Post) => published;

const isOwn = ({ author, authorID = author?.id }: Post) => authorID === we.authMgr.getUser()?.id;

const hasContents = (post: Post, contents: FormChangeSet) =>
  Object.entries(contents).every(([locale, values]) =>
    Object.entries(values ?? {}).every(([slug, value]) => {
      const stored = post.contents?.[locale] as LocaleContents | undefined;
      return identify(stored?.[slug]) === identify(value);
    }),
  );

/** A text, or the URL of a picture or video. */
function identify(value?: FieldValue | null) {
  if (!value || typeof value !== 'object') return value;
  return 'url' in value ? value.url : 'original' in value && value.original?.url;
}

/** Deletes what was sent earlier and has been removed since. */
function replaceContents(bodies: PostBody[], contents: FormChangeSet): FormChangeSet {
  const changes = { ...contents };
  for (const [locale, values] of bodies.flatMap(body => Object.entries(body.contents))) {
    const emptied = Object.fromEntries(Object.keys(values ?? {}).map(slug => [slug, null]));
    changes[locale] = contents[locale] ? { ...emptied, ...changes[locale] } : null;
  }
  return changes;
}
