/** Posts to open one by one, or to select for a bulk operation. */
import { useState } from 'react';
import { styled } from 'styled-components';
import { isDue } from '~/editor/publishing/toolbar/isDue';
import { copyPosts, deletePosts, movePosts, publishPosts, unpublishPosts } from '~/editor/util/bulk';
import type { Channel, Post } from '~/foundation/server/records';
import { Example } from '../../Example';

interface PostListProps {
  channel: Channel;
  posts: Post[];
  openID?: string;
  onOpen: (id?: string) => void;
  onChanged: () => void;
}

/**
 * The date alone decides: none means a draft, one that is due means published, and one that is not
 * yet due means scheduled.
 */
function getStatus({ published }: Post) {
  if (!published) return 'Draft';
  return isDue(published) ? 'Published' : 'Scheduled';
}

export function PostList({ channel, posts, openID, onOpen, onChanged }: PostListProps) {
  // Keeps IDs and not posts, because a reload or a save replaces the post objects while their IDs
  // stay the same.
  const [selectedIDs, setSelectedIDs] = useState<string[]>([]);
  // Follows the order of the list, not that of the clicks. IDs of posts that have left the list
  // may remain in the state but select nothing: with `a` and `b` ticked and `a` deleted, only `b`
  // is passed on.
  const selected = posts.filter(({ id }) => selectedIDs.includes(id));
  // Works on the latest state, so quick clicks do not overwrite each other. Toggling `a` in `['a',
  // 'b']` gives `['b']`, and toggling it again gives `['b', 'a']`.
  const toggle = (id: string) =>
    setSelectedIDs(ids => (ids.includes(id) ? ids.filter(other => other !== id) : [...ids, id]));
  // The keys are the visible labels, in the order of the buttons. "Delete" is also compared by
  // name below to get its warning style, so both places have to change together.
  const operations = {
    // `onChanged` is handed to every operation and makes the parent load its posts again. This
    // component never edits the list itself.
    Publish: () => publishPosts(selected, channel, onChanged),
    Unpublish: () => unpublishPosts(selected, onChanged),
    Copy: () => copyPosts(selected, channel, onChanged),
    Move: () => movePosts(selected, channel, onChanged),
    Delete: () => deletePosts(selected, onChanged),
  };

  // The operations are disabled while no listed post is selected, so they are not started with an
  // empty list. "New post" calls `onOpen` without an ID, which closes the open post and brings up
  // the empty pane.
  return (
    <Example title={we.i18n.getContent(channel.config.localization)?.title ?? ''}>
      <List>
        {posts.map(post => {
          const title = we.i18n.getContent(post.contents)?.title;
          return (
            <li key={post.id} aria-current={post.id === openID}>
              <input
                type="checkbox"
                aria-label={title}
                checked={selectedIDs.includes(post.id)}
                onChange={() => toggle(post.id)}
              />
              <button type="button" onClick={() => onOpen(post.id)}>
                {title}
              </button>
              <small>{getStatus(post)}</small>
            </li>
          );
        })}
      </List>
      <Actions role="group" aria-label="Selected posts">
        {Object.entries(operations).map(([name, run]) => (
          <button
            key={name}
            type="button"
            className={name === 'Delete' ? 'light negative' : 'light'}
            disabled={!selected.length}
            onClick={run}
          >
            {name}
          </button>
        ))}
        <button type="button" className="default" onClick={() => onOpen()}>
          New post
        </button>
      </Actions>
    </Example>
  );
}

/**
 * The negative side margin cancels the padding of the rows. The highlight of the open post thus
 * reaches 12px further out on both sides, while the checkboxes stay in line with the card's title.
 */
const List = styled.ul`
  min-width: 0;
  margin: 0 -12px;
  padding: 0;

  li {
    display: flex;
    align-items: center;
    gap: 12px;
    padding: 0 12px;
    border-radius: var(--radius-field);
  }

  li[aria-current='true'] {
    background: var(--branch-tint);
  }

  input {
    flex: none;
    width: 18px;
    height: 18px;
    margin: 0;
    accent-color: var(--branch-mark);
  }

  button {
    flex: 1;
    min-height: 44px;
    overflow: hidden;
    font-weight: 500;
    text-align: left;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  small {
    color: var(--text-secondary);
    font: var(--font-meta);
  }
`;

/**
 * The automatic margin pushes the last button, "New post", to the far end, away from the
 * operations. A button added after it would take over that place.
 */
const Actions = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;

  > :last-child {
    margin-left: auto;
  }
`;
