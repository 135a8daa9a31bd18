// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { ProfileField } from '~/foundation/server/records';
import { buildUser, setUpApp } from '~/testing';
import { AcknowledgementExport } from './AcknowledgementExport';
import { UserCSVGenerator } from './UserCSVGenerator';

beforeEach(() => {
  // The picture is first here but must become the last column. The title of `desk` contains a
  // comma, so it has to be quoted.
  const fields = [
    { slug: 'avatar' },
    { slug: 'department' },
    { slug: 'desk', localization: { en_US: { title: 'Desk, floor' } } },
  ];
  setUpApp({ branch: { profilefields: fields as ProfileField[] } });
});

// Values that begin like a formula get an apostrophe, also after a semicolon within the text. The
// phone number, the single dash and `1;-2\n+3` consist only of digits and phone characters and
// stay unmarked, although a semicolon or line break still causes quoting.
test.each([
  ['plain', 'plain'],
  ['a;b', '"a;b"'],
  ['"', '""""'],
  ['two\nlines', '"two\nlines"'],
  ['=SUM(A1)', `"'=SUM(A1)"`],
  ['@x', `"'@x"`],
  ['-1+cmd', `"'-1+cmd"`],
  ['\t1', `"'\t1"`],
  ['Nurse;=cmd;x; "@y', `"Nurse;'=cmd;x; ""'@y"`],
  ['+49 (40) 555-0', '+49 (40) 555-0'],
  ['1;-2\n+3', '"1;-2\n+3"'],
  ['-', '-'],
  [false, ''],
])('the value %j becomes the cell %j', (value, cell) => {
  expect(new UserCSVGenerator()._escape(value)).toBe(cell);
});

test('has a column for each field, option, group and tag', () => {
  const generator = new UserCSVGenerator({
    renderUserTags: true,
    renderBranchRole: true,
    renderRecoveryCodeExpiration: true,
  });
  // The first user covers markup, a line break, a code without an expiry date and `&#61;`, which
  // becomes a formula only once it is decoded. The second has the optional values that the first
  // lacks.
  const users = [
    {
      id: 'u1',
      tags: ['a', 'profile:x'],
      profile: { department: ' <b>R&D</b>\nlab', desk: '&#61;1+a' },
      recoveryCode: { expires: -1 },
    },
    {
      id: 'u2',
      externalID: 'x2',
      tags: ['b', 'a'],
      groupIDs: ['g1'],
      branchRole: 'WeBranchEditorRole',
      recoveryCode: { expires: 1000 },
    },
  ];
  // Each line ends with a line break, so splitting leaves an empty string at the end.
  expect(generator.getCSV(users, [{ id: 'g1', name: 'Pilots' }], ['g1'])?.split('\n')).toEqual([
    'External ID,Department,"Desk, floor",Role,Recovery code valid until,Group: Pilots,Created on,Status,ID,Tag: a,Tag: b,Profile picture',
    `,R&D lab,"'=1+a",,,,,,u1,true,,`,
    'x2,,,Editor,1970-01-01T00:00:01.000Z,true,,,u2,true,true,',
    '',
  ]);
  // The lone half of a surrogate pair becomes U+FFFD, encoded as `%EF%BF%BD`, while the complete
  // emoji is kept.
  expect([generator.getLink('a \uD83D😀'), generator.getLink([])]).toEqual([
    'data:text/csv;charset=utf-8,\uFEFFa%20%EF%BF%BD%F0%9F%98%80',
    '',
  ]);
});

// Exactly 100 entries fill one page and must not cause a second request.
test.each([
  [0, [0]],
  [100, [0]],
  [250, [0, 100, 200]],
])('exports %i acknowledgements page by page, without access codes', (total, offsets) => {
  // Removes the dialog of the previous run, because the first link in the document is read below.
  document.body.replaceChildren();
  const entry = { user: buildUser({ secret: { plain: 'SECRET-1' } }), created: '2030-01-01' };
  const request = vi.spyOn(we.api, 'getPostAcknowledges').mockImplementation((_id, page) => {
    // For a total of 250, the pages have 100, 100 and 50 entries. Each page also gets one entry
    // without a user, which must not appear in the file.
    const data = Array.from({ length: Math.min(100, total - page!.offset!) }, () => entry);
    return new Deferred<unknown>()
      .resolve({ total, data: [...data, { created: 'by a deleted user' }] })
      .promise() as never;
  });
  request.mockClear();
  new AcknowledgementExport('p1', vi.fn());

  // Nothing is awaited before this, so the test relies on resolved deferreds calling their
  // handlers at once.
  expect(request.mock.calls.map(([, page]) => page?.offset)).toEqual(offsets);
  const csv = decodeURIComponent(document.querySelector('a')?.href ?? '');
  // The date occurs once per exported user. With no users there is no link, and the count is 0.
  expect(csv.match(/2030-01-01/g)?.length ?? 0).toBe(total);
  expect(csv).not.toContain('SECRET');
  expect(document.body.textContent).toContain(
    total ? 'test_acknowledgements_export_' : 'Nobody has acknowledged',
  );
});
