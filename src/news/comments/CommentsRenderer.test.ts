// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import type { Comment, Link } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { CommentsRenderer, type CommentsRendererOptions } from './CommentsRenderer';

/**
 * Both the signed-in user and the default author, so comments made here count as the user's own
 * unless a test changes the author.
 */
const me = { id: 'me', entityType: 'user', firstName: 'Ada', lastName: 'Brandt' };
const link = (action: string): Link => ({ method: 'GET', href: `https://backend.example/api/${action}` });

/**
 * The changes are spread last, so an explicit `undefined` removes a default: `{ author: undefined
 * }` gives a comment without an author but with its `authorID`.
 */
const makeComment = (id: string, changes: Partial<Comment> = {}) =>
  ({
    id,
    entityType: 'comment',
    parentType: 'post',
    parentID: 'post',
    rootID: 'post',
    text: `Text ${id}`,
    author: me,
    authorID: me.id,
    created: '2026-01-02T10:00:00Z',
    published: true,
    comments: { total: 0, rights: ['CREATE'] },
    rights: ['MODIFY'],
    links: {},
    ...changes,
  }) as Comment;

/** Pending requests, resolved by the tests. */
let calls: { name: string; answer: Deferred<unknown, unknown> }[];
/**
 * Nothing is answered by itself. A test settles `calls[0].answer` when it wants the first request
 * to end, and can check the state before that.
 */
const request = (name: string) => {
  const answer = new Deferred<unknown, unknown>();
  calls.push({ name, answer });
  return answer.promise();
};

// Drafts outlive a thread in the storage, and threads stay in the document because the tests do
// not dispose them. Both have to be cleared, or one test would see what another left behind.
beforeEach(() => {
  calls = [];
  LocalStore.clear();
  document.body.replaceChildren();
  Object.assign(we, {
    i18n: {
      // Returns the key followed by its values, so expectations name keys such as "user.deleted"
      // instead of translated text.
      get: (key: string, values: unknown[] = []) => [key, ...values].join(' '),
      getMarkup: (key: string) => key,
      getContent: (contents?: Record<string, unknown>) => contents?.en,
      getClientLanguage: () => ({ key: 'en' }),
      getErrorMarkup: () => '',
    },
    authMgr: { getUser: () => me, canAccessTrash: () => false, getWebURL: () => 'https://app.example' },
    api: {
      call: (address: string) => request(address),
      createComment: () => request('create'),
      createCommentReply: () => request('reply'),
      updateComment: () => request('update'),
      getCommentReplies: () => request('replies'),
    },
  });
});

/**
 * The thread is prepared but has no page yet. Rendering is synchronous so that a test can check
 * the document right after `render`.
 */
function openThread(options: Partial<CommentsRendererOptions> = {}) {
  const thread = new CommentsRenderer({
    parent: document.body,
    sort: 'ASC',
    parentID: 'post',
    rights: ['CREATE'],
    showComposeForm: true,
    showLoadMoreButton: () => {},
    useSynchronousRendering: true,
    ...options,
  });
  thread.prepare();
  return thread;
}

/**
 * Takes only paragraphs directly below a comment, in document order, so it also shows how the
 * comments are sorted.
 */
const getTexts = () => [...document.querySelectorAll('.comment > p')].map(text => text.textContent);
/**
 * Changing `value` from code fires no event, so the input event is sent by hand before the form is
 * submitted, as if the user had typed.
 */
const send = (thread: CommentsRenderer, text: string) => {
  const field = thread.getComposeTextarea()!;
  field.value = text;
  thread.composeForm?.dispatchEvent(new Event('input', { bubbles: true }));
  thread.composeForm?.dispatchEvent(new Event('submit', { cancelable: true }));
};

describe('comment thread', () => {
  // Pages arrive with the newest comment first. Comment 4 is in both, as happens when a new
  // comment shifts the pages, and is shown once. The offset still counts it twice, 2 + 2 = 4,
  // because it is a position in the server's list; with a total of 5 there is more to load.
  it('shows the oldest comments first, without duplicates, and knows the offset of the next page', () => {
    const thread = openThread();
    thread.render({ data: [makeComment('5'), makeComment('4')], total: 4 });
    thread.render({ data: [makeComment('4'), makeComment('3')], total: 5 });
    expect(getTexts()).toEqual(['Text 3', 'Text 4', 'Text 5']);
    expect([thread.getOffset(), thread.hasMore()]).toEqual([4, true]);
  });

  // The class that hides the comments belongs to the previous post. It has to go when the thread
  // is emptied, since a user without the right to write has no form whose opening could remove it.
  it('shows the comments of another post if the user cannot write and the previous post had none', () => {
    const thread = openThread({ rights: [] });
    thread.hideComposeFormBehindBeTheFirst();
    thread.empty();
    expect(thread.widget.classList.contains('hide-comments')).toBe(false);
  });

  it.each([
    [false, '40px'],
    [true, '28px'],
  ])(
    'shows initials in the size of the avatar, and the date beside the name (reply: %s)',
    (isReplyThread, size) => {
      openThread({ isReplyThread }).render({ data: [makeComment('1')], total: 1 });
      expect(document.querySelector<HTMLElement>('.comment .user-pic')?.style.lineHeight).toBe(size);
      expect(document.querySelector('.comment > h4 > .published')).not.toBeNull();
    },
  );

  // Comment 9 is counted when its answer arrives and is then part of the first page too. The
  // offset must be the page's 2, not 3, or the next request would skip a comment.
  it('counts a comment only once if it was sent while the first page was loading', () => {
    const thread = openThread();
    send(thread, 'New');
    calls[0].answer.resolve(makeComment('9', { text: 'New' }));
    thread.render({ data: [makeComment('9'), makeComment('8')], total: 7 });
    expect(thread.getOffset()).toBe(2);
    expect(document.querySelectorAll('.comment')).toHaveLength(2);
  });

  // The cases run from the most to the least specific: an `authorID` without an author is a
  // deleted user; without either, the source's type or name decides, and the app's title is the
  // last resort.
  it.each([
    [{ author: undefined }, 'user.deleted'],
    [{ author: undefined, authorID: undefined, source: { type: 'demo' } }, 'user.demo'],
    [{ author: undefined, authorID: undefined, source: { name: 'Press' } }, 'Press'],
    [{ author: undefined, authorID: undefined }, 'app.title'],
  ])('shows an author: %j', (changes, name) => {
    openThread().render({ data: [makeComment('1', changes)], total: 1 });
    expect(document.querySelector('.author')?.textContent).toBe(name);
  });
});

describe('draft', () => {
  // Types without submitting, which is enough to store a draft.
  const type = (thread: CommentsRenderer, text: string) => {
    thread.getComposeTextarea()!.value = text;
    thread.composeForm?.dispatchEvent(new Event('input'));
  };
  // Follows the order that a change of post needs: empty, set the parent, prepare. The field is
  // created anew by `prepare`, so the value returned is the restored draft and not leftover input.
  const reopen = (thread: CommentsRenderer, id: string) => {
    thread.empty();
    thread.setParentID(id);
    thread.prepare();
    return thread.getComposeTextarea()?.value;
  };

  it('is kept per post and after a failed request, until it is sent or deleted', async () => {
    const thread = openThread();
    type(thread, 'Half a thought');
    expect(reopen(thread, 'other')).toBe('');
    expect(reopen(thread, 'post')).toBe('Half a thought');

    send(thread, 'A whole one');
    calls[0].answer.reject({ type: 'req-abort-bad-connection' });
    // The button is enabled again once the failure has been handled; only then is it meaningful to
    // check that the text is still there.
    await vi.waitFor(() => expect(thread.composeBtn?.disabled).toBe(false));
    expect(thread.getComposeTextarea()?.value).toBe('A whole one');
    expect(reopen(thread, 'post')).toBe('A whole one');

    // An emptied field deletes the draft, so the previous text must not come back.
    type(thread, '');
    expect(reopen(thread, 'post')).toBe('');
  });

  it('is removed after sending, even if the thread was rendered again meanwhile', async () => {
    const thread = openThread();
    send(thread, 'On its way');
    // While the request is pending, the new form shows the text again, but its button is disabled
    // so that the comment cannot be sent twice.
    expect(reopen(thread, 'post')).toBe('On its way');
    expect(thread.composeBtn?.disabled).toBe(true);
    calls[0].answer.resolve(makeComment('7', { text: 'On its way' }));
    await vi.waitFor(() => expect(thread.composeBtn?.disabled).toBe(false));
    // The answer belongs to a form that has been replaced, yet it has to clear the current one and
    // add the comment exactly once.
    expect(thread.getComposeTextarea()?.value).toBe('');
    expect(getTexts()).toEqual(['On its way']);
  });

  it('is kept if the storage is full, and expires after 30 days', () => {
    const thread = openThread();
    // A write that returns false stands for a full storage. The draft can then come only from
    // memory.
    const write = vi.spyOn(LocalStore, 'setItem').mockReturnValue(false);
    type(thread, 'No room');
    expect(reopen(thread, 'post')).toBe('No room');
    // The next draft has to reach the storage again, as its removal from there is checked below.
    write.mockRestore();

    type(thread, 'Long ago');
    const day = 24 * 3_600_000;
    // The argument still reads the real time, because the spy calls through until it has a return
    // value. The clock then stands at day 29, within the 30 days.
    const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 29 * day);
    expect(reopen(thread, 'post')).toBe('Long ago');
    // `Date.now()` already returns day 29 here, so adding 2 gives day 31. Reading the draft on day
    // 29 must not have renewed it, and the expired entry has to leave the storage as well.
    now.mockReturnValue(Date.now() + 2 * day);
    expect([reopen(thread, 'post'), LocalStore.getItem('comment-drafts')]).toEqual(['', null]);
    now.mockRestore();
  });

  it('of an edited comment is discarded for another edit only after a question', async () => {
    const confirmChangeDiscard = vi.fn();
    // The mock only records the callback, so nothing is discarded until the test calls it in place
    // of the user's consent.
    vi.stubGlobal('NavigationMgr', { confirmChangeDiscard });
    const thread = openThread();
    thread.render({ data: [makeComment('1'), makeComment('2')], total: 2 });
    const edit = async (id: string) => {
      thread.findComment(id)?.querySelector<HTMLElement>('.comment-actions')?.click();
      // Until the dialog is there, the click throws, which makes `waitFor` try again. The first
      // item of the menu is the one for editing.
      await vi.waitFor(() => document.querySelector<HTMLElement>('.dialog .item button')!.click());
      await vi.waitFor(() => expect(document.querySelector('.dialog')).toBeNull());
    };
    await edit('1');
    thread.editTextarea!.value = 'Abandoned';
    thread.editForm?.dispatchEvent(new Event('input'));
    await edit('2');
    expect(thread.editTextarea?.value).toBe('Abandoned');
    // Calling the recorded callback is the user's consent: the first edit is dropped and the
    // second one opens.
    confirmChangeDiscard.mock.lastCall?.[0]();
    expect(thread.editTextarea?.value).toBe('Text 2');
    // The second edit is unchanged, so switching back needs no consent, and the abandoned text
    // must not reappear.
    await edit('1');
    expect(thread.editTextarea?.value).toBe('Text 1');
    vi.unstubAllGlobals();
  });

  it('sent for one post is not added to another', async () => {
    const thread = openThread();
    send(thread, 'For the first post');
    reopen(thread, 'other');
    calls[0].answer.resolve(makeComment('7'));
    // Since nothing is supposed to change, there is no condition to wait for. A timer runs after
    // the pending promise callbacks, so a wrongly added comment would be visible by then.
    await new Promise(resolve => setTimeout(resolve));
    expect([getTexts(), thread.getOffset()]).toEqual([[], 0]);
  });
});

describe('picture dropped onto the form', () => {
  const drop = (thread: CommentsRenderer, types: string[], size: number) => {
    // An own `size` property hides the real one, so a large file can be simulated without
    // allocating its bytes.
    const file = Object.defineProperty(new File([], 'a.png', { type: 'image/png' }), 'size', { value: size });
    const event = new Event('drop', { cancelable: true });
    // A plain event has no `dataTransfer`, so it is attached by hand.
    Object.assign(event, { dataTransfer: { types, files: types.includes('Files') ? [file] : [] } });
    thread.composeForm?.dispatchEvent(event);
    // A prevented default means that the form took the drop and the browser will not handle it.
    return event.defaultPrevented;
  };

  // The sizes lie on both sides of the limit: 26,214,400 bytes (25 × 1024 × 1024) are still
  // accepted, one byte more is not. A refused picture is taken as well, or the browser might open
  // it in place of the page.
  it.each([
    ['is uploaded', ['Files'], 26_214_400, 1, true],
    ['is refused if it is too large, and the form stays usable', ['Files'], 26_214_401, 0, true],
    ['is ignored if only text was dropped', ['text/plain'], 0, 0, false],
  ])('%s', (_, types, size, uploads, isTaken) => {
    const thread = openThread();
    // The promise never settles, which keeps the upload running while the disabled button is
    // checked.
    const uploadImage = vi.spyOn(thread.imageUploadApi, 'uploadImage').mockReturnValue(new Promise(() => {}));
    // The API object comes from `getInstance`, so a spy from an earlier case may still be on it
    // with its calls.
    uploadImage.mockClear();
    expect(drop(thread, types, size)).toBe(isTaken);
    expect(uploadImage).toHaveBeenCalledTimes(uploads);
    expect(thread.composeBtn?.hasAttribute('disabled')).toBe(uploads > 0);
  });
});

describe('translation', () => {
  // Has both links, so a click that followed the wrong one would be noticed.
  const translated = makeComment('1', {
    text: 'Translated',
    links: { translate: link('translate'), retranslate: link('retranslate') },
  });

  it.each(['translate', 'retranslate'])('requests the link that was clicked: %s', kind => {
    openThread().render({ data: [translated], total: 1 });
    document.querySelector<HTMLElement>(`.action-${kind}`)?.click();
    expect(calls.map(({ name }) => name)).toEqual([`api/${kind}`]);
  });

  it('is replaced by the original when the comment is edited', () => {
    const thread = openThread();
    thread.render({ data: [translated], total: 1 });
    // Calls the handler directly, without the menu. The original text is requested first, and the
    // field is checked straight after the answer, so the answer has to be handled synchronously.
    thread._onEdit(thread.findComment('1'), '1');
    calls[0].answer.resolve(makeComment('1', { text: 'As written' }));
    expect(thread.editTextarea?.value).toBe('As written');
  });
});

describe('hostile input', () => {
  const script = '<img src=x onerror="hacked=1"><script>hacked=1</script>';
  const picture = { url: '"><script>hacked=1</script>', width: 1, height: 1 };
  it('does not let the post that it belongs to block the page', () => {
    // Thousands of unclosed tags would nest just as deeply when parsed. The post has to be
    // replaced by a notice instead.
    const contents = { en: { content: '<b>'.repeat(9000) } };
    const parent = { entityType: 'post', id: '1', contents } as never;
    openThread({ showParentPost: true }).render({ data: [makeComment('1', { parent })], total: 1 });
    expect(document.querySelector('.parent-post')?.textContent).toContain('written.not-shown');
  });

  it.each<[string, Partial<Comment>]>([
    ['markup in the text', { text: script }],
    ['a script URL', { text: 'javascript:hacked=1 <a href="javascript:hacked=1">x</a>' }],
    ['a URL that closes its attribute', { text: 'https://a.example/"onmouseover="hacked=1" x' }],
    ['an encoded URL', { text: 'https://a.example/&quot;onmouseover=&quot;hacked=1' }],
    ['a name', { author: { ...me, firstName: script } as Comment['author'] }],
    ['a source', { author: undefined, authorID: undefined, source: { name: script } }],
    ['a picture', { text: `"${script}`, image: { compact: picture, original: picture } }],
    [
      'the title of the post',
      { parent: { entityType: 'post', id: '1', contents: { en: { title: script } } } as never },
    ],
  ])('runs no script: %s', (_, changes) => {
    // Parent posts and author links are switched on so that titles and names pass through their
    // markup too.
    openThread({ showParentPost: true, showAuthorLinks: true }).render({
      data: [makeComment('1', changes)],
      total: 1,
    });
    const comment = document.querySelector('.comment')!;
    // Looks at the parsed elements rather than the HTML string: escaped markup may well appear as
    // text, as long as it creates no script, event attribute or script link.
    const attributes = [...comment.querySelectorAll('*')].flatMap(element => [...element.attributes]);
    expect(comment.querySelector('script, img[src=x]')).toBeNull();
    expect(attributes.filter(({ name }) => name.startsWith('on'))).toEqual([]);
    expect(attributes.filter(({ name, value }) => name === 'href' && /script:/i.test(value))).toEqual([]);
  });
});
