// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment } from '~/foundation/server/records';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { render, setUpApp } from '~/testing';
import { cacheComment } from '../../queries/cacheComments';
import { CommentWithReplies } from './CommentWithReplies';

// Goes the whole way from the menu to the field: open the menu, choose the first item, wait for
// the form.
test('editing a translated comment starts with the original, so that saving does not replace it', async () => {
  const { user } = setUpApp();
  // The comment as it was written. The user is its author and has the right to modify it, so that
  // the menu offers the edit.
  const written = {
    id: 'c',
    parentType: 'post',
    parentID: 'p',
    rootID: 'p',
    authorID: user.id,
    text: 'Guten Morgen',
    published: true,
    rights: ['MODIFY'],
    links: {},
  } as unknown as Comment;
  // The edit form renders nothing until its post is loaded.
  queryClient.setQueryData([NewsQueryKey.SINGLE_POST, 'p'], { id: 'p' });
  // The cache starts with the translation. Its retranslate link makes startEdit() load the
  // original.
  cacheComment({ ...written, text: 'Good morning', links: { retranslate: { href: '/c', method: 'GET' } } });
  // Takes the place of the server and answers with the original.
  vi.spyOn(linksStore, 'performActionPromise').mockResolvedValue(written);
  const root = render(<CommentWithReplies commentId="c" />);
  root.querySelector<HTMLElement>('.comment-actions')?.click();
  const edit = await vi.waitFor(() => {
    const item = document.querySelector<HTMLElement>('.dialog .item');
    expect(item).toBeTruthy();
    return item;
  });
  edit?.click();
  // Before the field appears, the menu has to close and the original has to arrive, hence the
  // longer limit of 3000 ms.
  await vi.waitFor(() => expect(root.querySelector('textarea')?.value).toBe('Guten Morgen'), 3000);
});
