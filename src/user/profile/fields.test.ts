// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { ProfileField } from '~/foundation/server/records';
import { buildUser, setUpApp } from '~/testing';
import '~/ui/util/ui';
import { getShownFields } from './fieldRules';
import { getFieldLink } from './getFieldLink';
import { viewAvatar } from './viewAvatar';

/**
 * Checks which profile fields are shown and editable, which links their values get, and how names
 * appear in a picture caption. Each test calls `setUpApp` first, because the tested functions read
 * the global app state. This helper builds a visible, mandatory, editable text field, so that a
 * test states only what differs.
 */
const field = (slug: string, rest: Partial<ProfileField> = {}): ProfileField => ({
  slug,
  type: 'string',
  format: 'simpleString',
  readOnly: false,
  optional: false,
  visible: true,
  ...rest,
});
/**
 * The last three each stand for one rule: "hobby" is optional and escapes the global locks, "site"
 * is locked by itself, and "secret" is never shown.
 */
const profilefields = [
  field('avatar', { type: 'image' }),
  field('firstName'),
  field('lastName'),
  field('hobby', { optional: true }),
  field('site', { readOnly: true }),
  field('secret', { visible: false }),
];

// A star marks an editable field.
test.each<[boolean, FeatureFlag[], string]>([
  [false, [], 'avatar firstName site'],
  [true, [], 'avatar* firstName* lastName* hobby* site'],
  [true, [FeatureFlag.PREVIEW_PROFILE_READONLY], 'avatar firstName hobby* site'],
  [true, [FeatureFlag.PREVIEW_PROFILE_AVATAR_READONLY], 'avatar firstName* lastName* hobby* site'],
  [true, [FeatureFlag.PREVIEW_PROFILE_TEXTS_READONLY], 'avatar* firstName hobby* site'],
])('shown and editable fields (own profile: %s, flags %j)', (isMyself, flags, expected) => {
  setUpApp({ branch: { profilefields }, flags });
  // "hobby" has no value, so it appears only where it is editable. "lastName" has one, yet
  // disappears once it is read-only: with the texts flag, "firstName" stands for the full name.
  const user = buildUser({ profile: { lastName: 'Brandt', site: 'Nord', secret: 'x' } });
  const shown = getShownFields(user, isMyself).map(
    ({ field, isEditable }) => field.slug + (isEditable ? '*' : ''),
  );
  expect(shown.join(' ')).toBe(expected);
});

// "a/b" is no web address, so it is encoded into the team link, while a full address is used as it
// is.
test.each<[ProfileField['format'], string, string | undefined]>([
  ['uri', 'www.example.com', 'https://www.example.com'],
  ['uri', 'javascript://example.com/%0Aalert(1)', undefined],
  ['uri', 'no link', undefined],
  ['slack', 'a/b', 'https://slack.com/team/a%2Fb'],
  ['linkedin', 'https://example.com/ada', 'https://example.com/ada'],
])('a %s field with the value %s links to %s', (format, value, href) => {
  setUpApp();
  expect(getFieldLink(format, value)?.href).toBe(href);
});

test('the caption of a profile picture has the name as plain text', async () => {
  setUpApp();
  // Replaces the native gallery, so that the test can read the caption from the first picture of
  // the first call.
  const open = vi.spyOn(NativeBridge, 'openGallery').mockResolvedValue(undefined);
  const original = { url: '/a.jpg', width: 9, height: 9 };
  // The names are in stored, already encoded form. The caption must contain them encoded exactly
  // once, neither as a real tag nor encoded again.
  const names = { firstName: '&lt;img src=x&gt;', lastName: 'Brandt' };
  await viewAvatar(buildUser({ ...names, position: 'R&amp;D', avatar: { original } }));
  expect(open.mock.calls[0][0][0].title).toContain('<b>&lt;img src=x&gt; Brandt</b> - R&amp;D');
});
