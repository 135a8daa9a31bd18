// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { BaseSelect } from './BaseSelect';
import { EntitySelect, type EntitySelectProps } from './entity/EntitySelect';
import { type EntityOption, loadManagedGroups, loadUsers } from './entity/entityLoaders';
import { findOption, getFirstOption } from './options';

/**
 * Tests the option helpers, the entity loaders and the mounted selects against a fake server API
 * and fake timers. Before each test the usual answers are set and a new container replaces the
 * page's content, so a test may change an answer for itself. Translations return their keys, which
 * is why the expectations name keys instead of texts. Tests of the entity select advance the clock
 * by hand to let its options load.
 */
const people = [
  { id: '1', firstName: 'Anna', lastName: 'Smith' },
  { id: '2', firstName: 'Bob', lastName: 'Andrews' },
  { id: '3', firstName: 'Joan', lastName: 'Ray' },
  { id: '4', externalID: 'x4' },
];
const groups = [{ id: 'g1', lastName: 'Plant Nord' }];
const getUsers = vi.fn();
const getManagedGroups = vi.fn();

let container: HTMLElement;
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  // Clearing the mocks forgets their calls but not their answers, so an answer changed by an
  // earlier test has to be set again.
  getUsers.mockResolvedValue({ data: people, total: 4, offset: 0, limit: 10 });
  getManagedGroups.mockResolvedValue({ data: groups, total: 25, offset: 0, limit: 10 });
  Object.assign(we, { i18n: { get: (key: string) => key }, api: { getUsers, getManagedGroups } });
  container = document.createElement('div');
  document.body.replaceChildren(container);
});

const channels = [
  { value: 'a', label: 'News' },
  { value: 'b', label: 'Moments' },
];

test('finds options in plain and grouped lists', () => {
  const grouped = [{ label: 'Channels', options: channels }];
  expect([getFirstOption(grouped), getFirstOption(channels), getFirstOption([])]).toEqual([
    channels[0],
    channels[0],
    undefined,
  ]);
  expect([findOption(grouped, 'b'), findOption(channels, 'c')]).toEqual([channels[1], undefined]);
});

test('a select shows the default option, also if options are added later', () => {
  const render = (props: Partial<Parameters<typeof BaseSelect>[0]>) => {
    mount(container, <BaseSelect options={channels} {...props} />);
    return container.textContent;
  };
  // The default "b" matches nothing in the empty list, so the placeholder appears. The next step
  // finds it among the channels.
  expect(render({ options: [], defaultValue: 'b' })).toContain('selects.placeholder');
  expect(render({ defaultValue: 'b' })).toContain('Moments');
  expect(render({ value: channels[0] })).toContain('News');
  // Null is an explicit empty choice, while leaving the value out, as in the next step, lets the
  // first option be preselected.
  expect(render({ value: null })).toContain('selects.placeholder');
  expect(render({ preselectFirstOption: true })).toContain('News');
});

describe('entity search', () => {
  // Two chosen users raise the limit in the expected query from 10 to 12.
  const chosen: EntityOption[] = ['8', '9'].map(value => ({ value, label: value, type: 'user' }));

  // Joan Ray contains "an", but neither of her names starts with it. In the second case either
  // word may match, and the result keeps the server's order, not that of the words.
  test.each([
    ['An', ['Anna Smith', 'Bob Andrews']],
    ['ray bob', ['Bob Andrews', 'Joan Ray']],
    ['', ['Anna Smith', 'Bob Andrews', 'Joan Ray', 'x4']],
  ])('finds users by %j', async (search, labels) => {
    const { options, hasMore } = await loadUsers(search, chosen);
    expect(getUsers).toHaveBeenCalledWith({
      limit: 12,
      offset: 0,
      query: search.toLowerCase(),
      enabled: true,
    });
    expect([options.map(({ label }) => label), hasMore]).toEqual([labels, false]);
  });

  test('still offers ten groups if some of the first are chosen', async () => {
    // The answer has 20 groups although only 12 are asked for, so the loader itself has to cut the
    // list.
    getManagedGroups.mockResolvedValue({ data: Array(20).fill(groups[0]) });
    expect((await loadManagedGroups('', chosen)).options).toHaveLength(10 + chosen.length);
  });

  test('reports whether there are more results', async () => {
    // The usual answer counts as incomplete because of its total of 25. The next one has neither
    // counts nor data, so only its link can show that there is more.
    expect((await loadManagedGroups('', [])).hasMore).toBe(true);
    getManagedGroups.mockResolvedValue({ links: { next: { href: '/' } } });
    expect(await loadManagedGroups('', [])).toEqual({ options: [], hasMore: true });
  });
});

describe('entity select', () => {
  const render = (props: EntitySelectProps) => mount(container, <EntitySelect noOptionIcon {...props} />);
  const combobox = () => container.querySelector('input') as HTMLInputElement;
  const press = (key: string) =>
    combobox().dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  // React watches the value set on the element itself. Writing through the prototype's setter goes
  // past that, so the input event is seen as a real change.
  const type = async (text: string) => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(combobox(), text);
    combobox().dispatchEvent(new Event('input', { bubbles: true }));
    await vi.advanceTimersByTimeAsync(20);
  };
  const options = () => [...container.querySelectorAll('[role="option"]')].map(option => option.textContent);

  test.each<[EntitySelectProps, string]>([
    [
      { entities: ['groups', 'publicGroups'] },
      'Only one group entity can be used in EntitySelect (used entities: groups, publicGroups)',
    ],
    [
      { entities: ['visibleGroups'] },
      'Missing required "userId" prop in EntitySelect for "visibleGroups" entity',
    ],
  ])('is empty and logs an error with %j', async (props, message) => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    render(props);
    await vi.advanceTimersByTimeAsync(10);
    press('ArrowDown');
    await vi.advanceTimersByTimeAsync(10);
    // The message of the empty menu is found by the option role too, so the list has one entry
    // although there is nothing to choose.
    expect([String(log.mock.calls[0][0]), options()]).toEqual([`Error: ${message}`, ['selects.no-options']]);
    log.mockRestore();
  });

  test('searches once after typing, highlights the term, and lists removable results', async () => {
    const onChange = vi.fn();
    render({ entities: ['users', 'groups'], onChange });
    await vi.advanceTimersByTimeAsync(10);
    // Requests made after mounting are forgotten here, so the counts below cover only the typing.
    getUsers.mockClear();

    await type('a');
    await type('an');
    // Enter comes 20 ms after the last change, before the new search has been sent, and must not
    // choose an option of the earlier one. Another 200 ms later there is a single request for both
    // changes.
    press('Enter');
    expect([getUsers.mock.calls.length, onChange.mock.calls.length]).toEqual([0, 0]);
    await vi.advanceTimersByTimeAsync(200);
    expect([getUsers.mock.calls.length, options()]).toEqual([1, ['Anna Smith', 'Bob Andrews', 'Plant Nord']]);
    expect(container.querySelector('[role="option"] strong')?.textContent).toBe('An');
    // Only the groups report more results, with a total of 25 against a limit of 10; the users
    // have a total of 4.
    expect(container.textContent).toContain('autocomplete.has-more.search');

    press('Enter');
    await vi.advanceTimersByTimeAsync(10);
    expect(onChange.mock.calls[0][0]).toEqual([expect.objectContaining({ value: '1', type: 'user' })]);
    // The text starts with the chosen name because the result list stands above the control.
    expect(container.textContent).toMatch(/^Anna Smith/);
    container
      .querySelector<HTMLElement>('[aria-label="selects.result-list-select.remove-item.label"]')
      ?.click();
    await vi.advanceTimersByTimeAsync(10);
    expect([onChange.mock.calls[1][0], container.textContent]).toEqual([
      [],
      expect.not.stringContaining('Anna'),
    ]);
  });

  test('returns the option itself if only one can be selected', async () => {
    const onChange = vi.fn();
    render({ entities: ['groups'], isSingleSelect: true, onChange });
    await vi.advanceTimersByTimeAsync(10);
    press('ArrowDown');
    await vi.advanceTimersByTimeAsync(10);
    press('Enter');
    await vi.advanceTimersByTimeAsync(10);
    // Single selection passes the bare option instead of a list, and a group's option has no user
    // record.
    expect(onChange.mock.calls[0][0]).toEqual({ value: 'g1', label: 'Plant Nord', type: 'group' });
    expect(container.textContent).toContain('Plant Nord');
  });
});
