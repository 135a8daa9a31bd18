// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent } from '../testContent';
import { whenBlocksRendered } from './pendingBlocks';

/**
 * Runs blocks as real custom elements in jsdom and checks the resulting DOM, for readers and in
 * the editor. `renderContent` puts markup into the page; after a later change the tests wait
 * again, because blocks load and render asynchronously.
 */
const infobox = (attributes = '') => `<infobox-block ${attributes}><h1>Title</h1><p>Text</p></infobox-block>`;

beforeEach(() => void setUpApp());

test.each([
  '<p><mention-block user-id="u1" label="@A &amp; <B>">@A &amp; &lt;B&gt;</mention-block></p>',
  '<animation-block type="odd"></animation-block>',
  '<group-subscription-block group-id="g" join-label="In" text-color="red" style="text-align: right;"></group-subscription-block>',
  '<user-profile-block></user-profile-block>',
])('a block without inner markup survives the editor: %s', stored => expectRoundTrip(stored));

// The user is in g1 and g2. In ` x , ,g1` the blanks and the empty entry are ignored, and one
// matching group is enough. In the last row g1 satisfies the first rule, but g2 still hides the
// block: both rules have to pass.
test.each([
  ['device-visibility="none"', 'desktop', false],
  ['device-visibility="desktop"', 'phone', false],
  ['device-visibility="mobile"', 'desktop', false],
  ['device-visibility="mobile"', 'phone', true],
  ['group-visibility-onlyif=" x , ,g1"', 'desktop', true],
  ['group-visibility-onlyif="x"', 'desktop', false],
  ['group-visibility-onlyif="g1" group-visibility-unless="g2"', 'desktop', false],
] as const)('visibility with %s on a %s: %s', async (rules, device, isShown) => {
  setUpApp({ device, user: { groupIDs: ['g1', 'g2'] } });
  expect((await renderContent(infobox(rules))).children).toHaveLength(isShown ? 1 : 0);
  // In the editor `connectedCallback` skips the visibility check, so the block stays whatever its
  // rules say.
  expect((await renderContent(infobox(rules), { isEditor: true })).children).toHaveLength(1);
});

// The second row has no link because the editor shows the title as plain text, the third because
// `sanitizeURL` yields nothing for that scheme.
test.each([
  ['https://x.example/', false, 'https://x.example/'],
  ['https://x.example/', true, undefined],
  ['javascript:alert(1)', false, undefined],
])('links the title to %s (in the editor: %s)', async (link, isEditor, href) => {
  const root = await renderContent(infobox('widget-title="T"'), { isEditor });
  // Set on the connected element, so the title has to follow through `attributeChangedCallback`.
  root.firstElementChild!.setAttribute('title-link', link);
  await whenBlocksRendered(root);
  expect(root.querySelector('h2 a')?.getAttribute('href')).toBe(href);
});

test('the context menu toggles the card, and shows for whom the block is hidden', async () => {
  const groups = [...'abcdefghijkl'].join(',');
  const root = await renderContent(
    infobox(`device-visibility="desktop" group-visibility-unless="${groups}"`),
    {
      isEditor: true,
    },
  );
  const indicators = [...root.querySelectorAll('[class*="context-indicator"]')];
  expect(indicators.map(({ className }) => /indicator-(\w+)/.exec(className)?.[1])).toEqual([
    'nomobile',
    'groups',
  ]);
  expect(indicators[1].lastChild?.textContent).toBe('-9');
  // The infobox is on a card by default. The first click stores the deviation, `false`; the second
  // returns to the default, which removes the attribute.
  for (const expected of ['false', null]) {
    root.querySelector<HTMLElement>('.context-action-toggle-card')!.click();
    await whenBlocksRendered(root);
    expect(root.firstElementChild!.getAttribute('on-card')).toBe(expected);
  }
});

test('a block that is removed and inserted again keeps its content', async () => {
  const root = await renderContent(infobox());
  root.remove();
  // The stored markup returns in a microtask, after the element is found to be still disconnected.
  // Inserting it before that would count as a move and keep the view.
  await vi.waitFor(() => expect(root.firstElementChild!.innerHTML).toBe('<h1>Title</h1><p>Text</p>'));
  document.body.append(root);
  await whenBlocksRendered(root);
  expect(root.querySelector('[data-infobox-content]')?.textContent).toBe('Text');
});

test('a view that cannot be loaded shows the stored markup, and loads after reconnecting', async () => {
  const { growl } = setUpApp();
  await renderContent('');
  // Has the shape of webpack's error for a chunk that could not be fetched.
  const lost = Object.assign(new Error('Loading chunk 1 failed.'), {
    name: 'ChunkLoadError',
    type: 'error',
    request: '/1.js',
  });
  // The class must be registered by now, as the spy sits on its prototype. Only the first load
  // fails; the next one runs the real `loadView`.
  vi.spyOn(customElements.get('infobox-block')!.prototype, 'loadView').mockRejectedValueOnce(lost);
  const root = await renderContent(infobox());
  // One growl, and a heading whose parent no longer has the class that hides the stored markup.
  expect([growl.mock.calls.length, !!root.querySelector(':not(.block-loading) > h1')]).toEqual([1, true]);
  // After a failed load `BlockRoot` listens for this event and renders again.
  window.dispatchEvent(new Event('online'));
  await whenBlocksRendered(root);
  expect(root.querySelector('[data-infobox-title]')).not.toBeNull();
});

test("a mention is plain text, has the user's current name, and links to the profile", async () => {
  const { navigation } = setUpApp({ user: { id: 'me', firstName: 'Ada', lastName: 'New' } });
  const root = await renderContent(
    '<mention-block user-id="a/b" label="<i>@R&amp;D</i>"></mention-block>' +
      '<p class="prevent-clicks"><mention-block user-id="me" label="@Ada Old"></mention-block></p>',
  );
  const links = [...root.querySelectorAll('a')];
  // The first label loses its tags and its entity is decoded; the second is replaced by the name
  // of the signed-in user.
  expect(links.map(link => link.textContent)).toEqual(['@R&D', '@Ada New']);
  for (const link of links) link.click();
  // The slash in the ID is encoded, so it stays one path segment. The link inside `prevent-clicks`
  // does not navigate, which leaves a single call.
  expect(vi.mocked(navigation.goTo).mock.calls).toEqual([['/profile/a%2Fb']]);
});
