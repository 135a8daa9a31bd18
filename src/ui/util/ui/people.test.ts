// @vitest-environment jsdom
import { beforeEach, describe, expect, test } from 'vitest';
import type { ConversationLike, NameOptions, PersonLike } from './people/names';

/**
 * The modules are loaded with `await`, after the static imports have run. The import of the types
 * above is erased, so it does not load the code under test earlier.
 */
const {
  _getAvatarDummy,
  _getUserImageCharacters,
  getConversationPic,
  getUserPic,
  name,
  nameConversation,
  renderActor,
} = await import('./people');
const { updateStandIn } = await import('./people/pictures');

/**
 * The spaces around the first name show that names are trimmed before they are joined or cut to
 * initials.
 */
const ada: PersonLike = { id: 'a', entityType: 'user', profile: { firstName: ' Ada ', lastName: 'Brandt' } };
const mail = 'ada@kvor.example';

// Runs before each test, so a platform changed by one test is back to `web` in the next. `get`
// returns the key itself, which is why translated texts appear as keys in the expectations.
beforeEach(() => {
  Object.assign(we, {
    platform: 'web',
    authMgr: { getUser: () => ({ id: 'me' }) },
    i18n: { get: (key: string) => key, getContent: () => null },
  });
});

// The order of the sources is first and last name, `name`, external ID, email address, then the
// fallback. An empty `highlight` still selects markup, because only `undefined` means plain text:
// `<Ada>` comes back escaped. With `d`, the text `R&D` is split into `R&`, `D` and an empty rest,
// and the middle part is marked although its case differs.
test.each<[PersonLike | undefined, string, NameOptions, string]>([
  [ada, '-', {}, 'Ada Brandt'],
  [ada, '-', { invert: true }, 'Brandt, Ada'],
  [{ firstName: 'Brandt &amp; Co', lastName: '<Nord>' }, '-', {}, 'Brandt & Co <Nord>'],
  [{ firstName: '<b>R&D</b>' }, '-', { highlight: 'd' }, 'R&amp;<strong>D</strong>'],
  [{ firstName: '<Ada>' }, '-', { highlight: '' }, '&lt;Ada&gt;'],
  [{ externalID: 'x1', verificationCode: { mail } }, '-', {}, 'x1'],
  [{ externalID: 'x1', verificationCode: { mail } }, '-', { skipExternalID: true }, mail],
  [{ verificationCode: { mail } }, '-', { wrapParameter: true }, 'ada\u200B@kvor.example'],
  [{ source: { name: 'Feed' } }, '-', {}, '-'],
  [undefined, '-', { skipFallback: true }, ''],
  [{ firstName: 'A'.repeat(9000) }, '-', {}, `${'A'.repeat(100)} [...]`],
])('formats the name of %j', (person, fallback, options, expected) => {
  expect(name(person, fallback, options)).toBe(expected);
});

// `name` counts only for a person with an ID. Without one, the source supplies the initial, so the
// second Canteen gives `I` from Intranet.
test.each<[PersonLike | undefined, string]>([
  [ada, 'AB'],
  [{ id: '1', name: 'Canteen' }, 'C'],
  [{ name: 'Canteen', source: { name: 'Intranet' } }, 'I'],
  [undefined, '?'],
])('returns the initials of %j', (person, expected) => {
  expect(_getUserImageCharacters(person)).toBe(expected);
});

describe('conversation', () => {
  // The user's own entry comes first, so a partner chosen by position alone would give the wrong
  // name.
  const partners = {
    participantIDs: ['me', 'a'],
    participants: { data: [{ id: 'me', firstName: 'I' }, ada] },
  };
  // An empty `fallback` is still a string, so it is returned as it is, without the group title or
  // the no-break space.
  test.each<[ConversationLike, Parameters<typeof nameConversation>[1], string]>([
    [{ settings: { title: ' Team ' }, meta: { title: 'Other' } }, {}, 'Team\u00A0'],
    [{ settings: { title: ' Team ' } }, { noTrailingWhitespace: true }, 'Team'],
    [{ meta: { title: 'Other' }, type: 'group' }, { metaTitleAllowed: false, fallback: '' }, ''],
    [{ type: 'group' }, {}, 'widget.chat.conversation.default-group-title\u00A0'],
    [{ type: 'direct', ...partners }, {}, 'Ada Brandt\u00A0'],
  ])('formats the name of %j with %j', (conversation, options, expected) => {
    expect(nameConversation(conversation, options)).toBe(expected);
  });

  test("has its own picture, otherwise a group icon or the partner's avatar", () => {
    const image = { icon: { url: '/icon.png' }, thumb: { url: '/thumb.png' } };
    // 24 is the last size that uses the icon; from 25 on, the thumb is taken.
    const addresses = [24, 25].map(size =>
      getConversationPic({ id: 'c', meta: { image } }, size).getAttribute('src'),
    );
    expect(addresses).toEqual(['/icon.png', '/thumb.png']);
    const group = getConversationPic({ id: 'c', type: 'group' }, 32);
    expect([group.className, group.textContent, group.dataset.type]).toEqual([
      'user-pic we-icon group',
      'g',
      'thumb',
    ]);
    // The initials come from the title, split at the space. The colour comes from the partner's ID
    // `a`, not the conversation's `c`, so it matches the avatar of the same person elsewhere.
    const direct = getConversationPic({ id: 'c', meta: { title: 'Ada Brandt' }, ...partners });
    expect([direct.textContent, direct.style.backgroundColor]).toEqual([
      'AB',
      getUserPic(ada).style.backgroundColor,
    ]);
  });
});

test("initials replace a person's picture as long as it cannot be loaded", () => {
  const copy = document.createElement('p');
  copy.append(getUserPic({ ...ada, avatar: { icon: { url: '/gone.png' } } }).cloneNode());
  const image = copy.querySelector('img');
  for (const isLoaded of [false, false, true]) {
    updateStandIn(image, isLoaded);
    expect([copy.textContent, image?.style.display]).toEqual(isLoaded ? ['', ''] : ['AB', 'none']);
  }
});

test('initials are sized to fit the avatar', () => {
  const { style } = _getAvatarDummy('AB', 'a', 45, document.createElement('span')) as HTMLElement;
  expect([style.fontSize, style.lineHeight]).toEqual(['21px', '45px']);
});

describe('author', () => {
  const link = (element: Element) => element.getAttribute('href');

  test('has no markup from the name', () => {
    // The tag is dropped and `Eve` remains. The highlight ignores case, so both the first and the
    // last letter are marked.
    const firstName = '<img src=x onerror=alert(1)>Eve';
    const actor = renderActor({ ...ada, profile: { firstName } }, { withImage: true, highlight: 'E' });
    expect(actor.querySelector('.actor-detail')?.innerHTML).toBe('<strong>E</strong>v<strong>e</strong>');
    // Without the entity type `user`, the name takes the other branch of `renderActor`, which has
    // to be free of markup as well.
    expect(renderActor({ name: firstName }).querySelector('img')).toBeNull();
  });

  test('links to the profile if the branch has profiles', () => {
    expect(link(renderActor(ada).querySelector('a') as Element)).toBe('/profile/a');
    expect(link(renderActor(ada, { linkAll: true }))).toBe('/profile/a/page');
    Object.assign(we, { platform: 'android' });
    expect(link(renderActor(ada, { linkAll: true }))).toBe('/profile/a');
    // The configuration is not reset by `beforeEach`, so the original object is kept and put back
    // at the end.
    const { options } = App.appConfig;
    App.appConfig.options = { ...options, disableProfile: true };
    expect(renderActor(ada, { linkAll: true }).outerHTML).not.toContain('href');
    App.appConfig.options = options;
  });

  test('can have a subtitle, and line breaks in long email addresses', () => {
    const actor = renderActor({ ...ada, department: 'R&D', location: 'Nord' }, { withSubtitle: true });
    expect(actor.querySelector('p')?.textContent).toBe('R&D - Nord');
    const nameless = renderActor({ entityType: 'user', verificationCode: { mail } }, { separate: true });
    expect(nameless.textContent).toBe('ada\u200B@kvor.example');
  });
});
