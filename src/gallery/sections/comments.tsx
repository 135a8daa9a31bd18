/** Comment threads on a post of the demo company, for whoever `?user=` names. `?post=empty`: one without comments. */
import { useEffect, useRef } from 'react';
import accountFile from '../../../demo/accounts.json';
import { linksStore } from '../../foundation/server/links/LinksStore';
import type { Post } from '../../foundation/server/records';
import type { CommentsRenderer } from '../../news/comments/CommentsRenderer';
import type { GallerySection } from '../GallerySection';

const options = new URLSearchParams(location.search);

async function signIn() {
  const userName = options.get('user') ?? 'ada.brandt';
  const known = accountFile.accounts.find(account => account.userName === userName);
  // Accounts that are not listed by name share one password, so `?user=` also accepts people who
  // are missing from the list.
  await we.api.login(userName, known?.password ?? accountFile.everybodyElse);
}

/** The post of the company's channels with the most comments, or one with none. */
async function findPost(): Promise<Post | undefined> {
  // Flattens two levels, the entries and their direct children. Entries without an
  // `installationID` vanish in the next step, since `flatMap` drops the empty list.
  const entries = (await we.api.getChannelStructure()).flatMap(entry => [entry, ...(entry.children ?? [])]);
  const channels = entries.flatMap(({ installationID }) => installationID ?? []);
  // Looks at no more than the first 100 posts of each channel, with all channels requested at the
  // same time.
  const pages = await Promise.all(
    channels.map(id => we.api.getChannelArticles(id, { limit: 100, offset: 0 })),
  );
  const posts = pages.flatMap(({ data }) => data).filter(({ commentingEnabled }) => commentingEnabled);
  posts.sort((one, other) => other.comments.total - one.comments.total);
  // The list is sorted by falling comment count, so the last post has the fewest: none, provided
  // the demo contains such a post. Without any post open to comments both branches give undefined.
  return options.get('post') === 'empty' ? posts.at(-1) : posts[0];
}

async function show(parent: HTMLElement): Promise<CommentsRenderer | undefined> {
  // Has to finish first, because `findPost` asks for the channels and posts as the user who is
  // signed in.
  await signIn();
  const [post, { CommentsRenderer }] = await Promise.all([
    findPost(),
    import('../../news/comments/CommentsRenderer'),
  ]);
  if (!post) return undefined;
  // Returns a callback that only writes its name to `data-last-change` on the parent, where the
  // latest action can be read from outside.
  const noteChange = (name: string) => () => {
    parent.dataset.lastChange = name;
  };
  const load = async (button?: HTMLElement | null) => {
    // The button that asked for more is hidden during the request and reappears only if it fails,
    // so that the reader can try again.
    if (button) button.style.display = 'none';
    thread.showLoading();
    const offset = thread.getOffset();
    // The first page is short: offset 0 asks for 5 comments, any later offset for 10.
    const call = we.api.getArticleComments(post.id, { limit: offset ? 10 : 5, offset });
    call
      .always(() => thread.hideLoading())
      .done(page => thread.render(page))
      .fail(error => {
        thread.onError(error);
        if (button) button.style.display = '';
      });
  };
  const thread = new CommentsRenderer({
    parent,
    showActions: {
      translate: true,
      delete: noteChange('delete'),
      unpublish: noteChange('unpublish'),
      publish: noteChange('publish'),
      like: true,
      reply: true,
      edit: true,
    },
    showAuthorLinks: true,
    showLoadMoreButton: load,
    showComposeForm: noteChange('create'),
    sort: 'ASC',
    useSynchronousRendering: true,
  });
  // Used for the first drawing and for each refresh. The thread gets its links, parent and rights
  // before `prepare`, and comments are loaded only after that.
  const draw = () => {
    thread.setAccessorHypermedia(linksStore.getAction(post, 'accessors'));
    thread.setParentID(post.id);
    thread.setPageLink(`/content/news/article/${post.id}`);
    thread.setRights(post.comments.rights);
    thread.prepare();
    // A post without comments needs no request and shows the invitation to write the first one
    // instead.
    if (post.comments.total) void load();
    else thread.hideComposeFormBehindBeTheFirst();
  };
  draw();
  document.getElementById('refresh-comments')?.addEventListener('click', () => {
    // The old comments have to go first, as `draw` sets up the same thread object again and does
    // not create a new one.
    thread.empty();
    draw();
  });
  return thread;
}

function Comments() {
  const parent = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const element = parent.current;
    // The thread draws components of its own, which has to happen outside of React's work.
    if (element) queueMicrotask(() => void show(element));
  }, []);
  return (
    <>
      <button type="button" className="light" id="refresh-comments">
        Refresh
      </button>
      <div ref={parent} className="feed-styling feed-type-postView" />
    </>
  );
}

export const comments: GallerySection = { title: 'Comments', render: () => <Comments /> };
