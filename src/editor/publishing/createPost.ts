/** Creates a post, only once even if the response is lost. */
import type { ApiCall } from '~/foundation/server/api/call';
import { createOnce } from '~/foundation/server/api/createOnce';
import type { Id, Post } from '~/foundation/server/records';
import type { FieldValue, FormChangeSet, LocaleContents } from '../FormContents';

/** The calls run through `run`, so that closing the editor aborts them. */
export function createPost(
  channelID: Id,
  body: { contents: FormChangeSet },
  run: <Result>(call: ApiCall<Result>) => Promise<Result>,
): Promise<Post> {
  return createOnce<Post, Promise<Post>>({
    key: `${channelID} ${JSON.stringify(body.contents)}`,
    send: () => run(we.api.createArticle(channelID, body)),
    getNewest: () => run(we.api.getChannelArticles(channelID, { limit: 10 })),
    matches: post => isOwn(post) && hasContents(post, body.contents),
    getTime: post => post.published,
  });
}

const isOwn = ({ author, authorID = author?.id }: Post) => authorID === we.authMgr.getUser()?.id;

const hasContents = (post: Post, contents: FormChangeSet) =>
  Object.entries(contents).every(([locale, values]) =>
    Object.entries(values ?? {}).every(([slug, value]) => {
      const stored = post.contents[locale] as LocaleContents | undefined;
      return identify(stored?.[slug]) === identify(value);
    }),
  );

/** A text, or the URL of a picture or video. */
function identify(value?: FieldValue | null) {
  if (!value || typeof value !== 'object') return value;
  return 'url' in value ? value.url : 'original' in value && value.original?.url;
}
