// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { User } from '~/foundation/server/records';
import { buildUser, setUpApp } from '~/testing';
import { Autocomplete } from './Autocomplete';
import { renderUserRow } from './contactRows';
import { getMatchedTerm } from './getMatchedTerm';
import { MemberAutocomplete, type MemberAutocompleteOptions } from './MemberAutocomplete';
import { getUserIcon, getUserTitle, type MemberPage, type MemberSource } from './memberSources';
import { Participants } from './Participants';

let input: HTMLInputElement;
beforeEach(async () => {
  await setUpApp();
  document.body.innerHTML = '<div><input></div>';
  input = document.querySelector('input')!;
});

const press = (key: string) => input.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }));
const getRows = () => [...document.querySelectorAll('.autocomplete-list-item')].map(row => row.textContent);
function type(text: string) {
  input.value = text;
  input.dispatchEvent(new Event('input'));
}

function createPicker(options: MemberAutocompleteOptions = {}) {
  const requests: { term: string; offset?: number; call: Deferred<MemberPage<User>, ApiError> }[] = [];
  const people: MemberSource<User> = {
    entity: 'user',
    icon: getUserIcon,
    title: getUserTitle,
    fetch(term, { offset }) {
      const call = new Deferred<MemberPage<User>, ApiError>();
      requests.push({ term, offset, call });
      return call;
    },
  };
  const picker = new MemberAutocomplete(input, { types: ['people'], typeMap: { people }, ...options });
  const respond = async (index: number, ids: string[], page: MemberPage<User> = {}) => {
    requests[index].call.resolve({ data: ids.map(id => buildUser({ id })), ...page });
    await Promise.resolve();
  };
  return { picker, requests, respond };
}

test.each([
  ['Main Corridor', 'ma co', '<b>Ma</b>in <b>Co</b>rridor'],
  ['Small Corridor', 'ma co', ''],
  ['Apple Barn', 'a a', ''],
  ['Plant [C++] (north)', 'c++ no', 'Plant <b>[C++</b>] (<b>no</b>rth)'],
  ['Rock &amp; Roll', '&', 'Rock <b>&amp;</b> Roll'],
])('highlights in "%s" the words that match "%s"', (text, term, markup) => {
  expect(getMatchedTerm(text, term)).toBe(markup);
});

test('the suggestion list is filtered, can be used by keyboard, and hides selected items', () => {
  const onSelect = vi.fn();
  new Autocomplete(input, { data: ['Main hall', 'Mail room', 'Yard'], onSelect });
  type('ma');
  expect(getRows()).toEqual(['Main hall', 'Mail room']);
  for (const key of ['ArrowDown', 'ArrowDown', 'Tab']) press(key);
  expect(input.value).toBe('Mail room');
  press('Enter');
  expect(onSelect).toHaveBeenCalledWith('Mail room');
  expect(getRows()).toEqual(['Main hall', 'Yard']);
});

test('searches again only if the term has changed, and ignores outdated responses', async () => {
  const found: string[] = [];
  const { requests, respond } = createPicker({
    onRefresh: items => found.push(...items.map(({ id }) => id)),
  });
  for (const text of ['Le', 'le ']) type(text);
  expect(requests.map(({ term }) => term)).toEqual(['', 'le']);
  await respond(0, ['stale']);
  await respond(1, ['leyla']);
  await expect.poll(() => found).toEqual(['leyla']);
});

test('requests a page again after a failure', async () => {
  const { picker, requests, respond } = createPicker();
  await respond(0, ['a'], { total: 60, offset: 0, limit: 25 });
  await expect.poll(picker.isLoading).toBe(false);
  const failed = picker.getNextItems(true);
  requests[1].call.reject({ type: 'req-abort-server-down' });
  await failed;
  picker.getNextItems(true);
  expect(requests.map(({ offset }) => offset)).toEqual([0, 25, 25]);
});

test('reports changes to the initial selection, and hides the field at the limit', async () => {
  const { picker, respond } = createPicker({
    selected: { people: [buildUser({ id: 'c' })] },
    selectLimit: 2,
  });
  await respond(0, ['c', 'a']);
  await expect.poll(() => getRows().length).toBe(1);
  press('Enter');
  expect(input.parentElement!.matches('.hidden')).toBe(true);
  picker.selectedItemsEl.querySelector('button')!.click();
  expect(picker.getChanges()).toEqual({ added: ['a'], removed: ['c'] });
  expect(input.parentElement!.matches('.hidden')).toBe(false);
});

test('a name cannot contain markup', () => {
  const user = buildUser({ firstName: '<iframe></iframe>', profile: {}, position: '<video>' });
  expect(renderUserRow(user, 'option').querySelector('iframe, video')).toBeNull();
  expect(getUserTitle(user)).not.toContain('<');
});

test('the summary counts groups and users separately', () => {
  const participants = new Participants({
    a: { type: 'user' },
    b: { type: 'user' },
    c: { type: 'userGroup' },
  });
  expect(participants.getSummary()).toBe('1 groups and 2 users selected');
});
