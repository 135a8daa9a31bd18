/** A channel's latest posts with the bulk operations, beside one post with its toolbar. */
import { useMutation, useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { styled } from 'styled-components';
import type { Channel, Post } from '~/foundation/server/records';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { openChannel } from './openChannel';
import { PostList } from './PostList';
import { PostPane } from './PostPane';

export function PostAdministration() {
  // The infinite stale time keeps the query from loading again by itself while the section is
  // shown. With a `gcTime` of 0 the result is dropped once the section is gone, so the next visit
  // opens the channel anew.
  const { data, isError } = useQuery({
    queryKey: ['gallery', 'administration'],
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
    queryFn: async () => {
      const channel = await openChannel();
      return { channel, posts: (await we.api.getChannelArticles(channel.id, { limit: 6 })).data };
    },
  });
  if (isError) return <p role="alert">This section needs the demo backend.</p>;
  return data ? <ChannelPosts channel={data.channel} initialPosts={data.posts} /> : <LoadingIndicator />;
}

/** Undefined for a post that has been deleted. */
const reloadPost = ({ id }: Post) =>
  we.api
    .getArticle(id)
    .then(undefined, error => (error.type === 'NotFoundException' ? undefined : Promise.reject(error)));

function ChannelPosts({ channel, initialPosts }: { channel: Channel; initialPosts: Post[] }) {
  // The loaded posts are only the starting value. From here on, saving and reloading change this
  // copy and not the query's data.
  const [posts, setPosts] = useState(initialPosts);
  const [openID, setOpenID] = useState<string>();
  // Undefined when nothing is open, and also when the open post has dropped out of the list after
  // a deletion or a move. The pane then offers a new post.
  const post = posts.find(({ id }) => id === openID);

  // The backend lists no drafts, so the known posts are loaded again one by one.
  const { mutate: reload } = useMutation({
    // A deleted post resolves to undefined, but any other error rejects the whole batch. In that
    // case the list stays as it was and the error is reported.
    mutationFn: () => Promise.all(posts.map(reloadPost)),
    // Drops deleted posts and those that now belong to another channel. If three posts are
    // reloaded, one deleted and one moved away, a list of one remains.
    onSuccess: found => setPosts(found.flatMap(entry => (entry?.channelID === channel.id ? [entry] : []))),
    onError: defaultOnError,
  });

  // The gallery has no router. Moving and copying end in a navigation to a channel's list.
  useEffect(() => {
    if ('NavigationMgr' in globalThis) return;
    // The destination is ignored: every navigation just reloads the known posts.
    Object.assign(globalThis, { NavigationMgr: { goTo: () => reload() } });
    return () => void Reflect.deleteProperty(globalThis, 'NavigationMgr');
  }, [reload]);

  // With a post open, the saved version takes its place in the list. Otherwise it was a new post
  // and goes to the front, and opening its ID turns the pane from creating to editing.
  const onSaved = (saved: Post) => {
    setPosts(known =>
      post ? known.map(entry => (entry.id === saved.id ? saved : entry)) : [saved, ...known],
    );
    setOpenID(saved.id);
  };

  // The pane's key joins ID and `updated`. `PostPane` keeps the host from its first render, so
  // only a changed key gives it a fresh host for another post or a newer version.
  return (
    <Layout>
      <PostList
        channel={channel}
        posts={posts}
        openID={post?.id}
        onOpen={setOpenID}
        onChanged={() => reload()}
      />
      <PostPane key={`${post?.id} ${post?.updated}`} channel={channel} post={post} onSaved={onSaved} />
    </Layout>
  );
}

const Layout = styled.div`
  display: grid;
  grid-template-columns: minmax(0, 1fr);
  align-items: start;
  gap: 12px;

  @media (min-width: 760px) {
    grid-template-columns: minmax(0, 1fr) 340px;
    grid-template-rows: auto 1fr;

    > .post-settings {
      grid-area: 1 / 2 / 3;
    }
  }
`;
