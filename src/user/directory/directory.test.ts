// @vitest-environment jsdom
import { expect, test } from 'vitest';
import type { User } from '~/foundation/server/records';
import { buildUser, setUpApp } from '~/testing';
import { parseSelection, toFilterExpression } from './filters/selection';
import { readURLValue } from './filters/urlState';
import { usersByFirstLetterMap } from './list/people';
import { NetworkList } from './NetworkList';

// An empty array adds no condition, while an empty text is a real value and is compared with "".
// Values of one field are joined with or, fields with and. Quotes and backslashes are escaped, so
// that a value cannot end its own string.
test.each([
  [{ site: [] }, undefined],
  [
    { team: ['A', 'B'], empty: [], site: [''] },
    '(profile.team eq "A" or profile.team eq "B") and (profile.site eq "")',
  ],
  [{ team: ['5" \\ x'] }, '(profile.team eq "5\\" \\\\ x")'],
])('converts the selection %j to a filter expression', (selection, expression) => {
  expect(toFilterExpression(selection)).toBe(expression);
});

// The first case decodes %26 and + and drops the number from the array. The second has a field
// that is not allowed and a value that is not an array, the third broken percent encoding, and the
// fourth a parameter whose name merely ends in filter.
test.each([
  ['?a=1&filter={"team":["R%26D+x",1]}', { team: ['R&D x'] }],
  ['?filter={"team+eq+1)+or+(x":["A"],"team":"A"}', {}],
  ['?filter=%E0%A4%A', {}],
  ['?myfilter={"team":["A"]}', {}],
])('restores only valid selections from the query %s', (search, selection) => {
  expect(parseSelection(readURLValue('filter', search), ['team'])).toEqual(selection);
});

// Object.keys lists integer-like keys before all others, which puts 3 first regardless of
// insertion. Zoe is filed under the first name for lack of a last name, and the lower-case berg
// under B.
test('sorts digits first, then people without a last name, then the others', () => {
  const users = [{ lastName: 'berg' }, { firstName: 'Zoe' }, {}, { lastName: '3M' }, { lastName: 'Adler' }];
  expect(Object.keys(usersByFirstLetterMap(users as User[]))).toEqual(['3', 'Z', '?', 'A', 'B']);
});

test('shows names and values as plain text', () => {
  setUpApp();
  const scroller = document.createElement('div');
  scroller.innerHTML = '<div class="user-item" data-user-id="u"></div>';
  const user = buildUser({
    id: 'u',
    firstName: '&lt;img src=x&gt;',
    lastName: 'R&D <Nord>',
    position: 'Lead &lt;b&gt;',
  });
  // The scroller already contains an item with the user's id, so updateUser can fill it without
  // any request. Escaped and raw angle brackets must both end up as text, not as elements.
  new NetworkList({ installationID: 'n', content: scroller, scroller }).updateUser(user);
  expect([...scroller.querySelectorAll('h3, p')].map(element => element.textContent)).toEqual([
    '<img src=x> R&D <Nord>',
    'Lead <b>',
  ]);
  expect(scroller.querySelector('img, b')).toBeNull();
});
