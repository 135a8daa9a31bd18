// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { Calendar } from './Calendar';
import { FloatingLabelField, type FloatingLabelFieldOptions } from './FloatingLabelField';
import { useInfiniteScroll } from './useInfiniteScroll';

/**
 * Tests the floating label field, the calendar and the infinite scrolling in jsdom, mounted as
 * they are in the app. The texts are replaced by their keys, so expectations can name keys instead
 * of translations. Before each test the language returns to English and the body is emptied; a
 * test that needs another language sets `language` before it creates its widget.
 */
let language: string;
beforeEach(() => {
  language = 'en';
  // The function reads `language` when called, so a test can still change it.
  Object.assign(we, { i18n: { get: (key: string) => key, getClientLanguage: () => ({ key: language }) } });
  document.body.replaceChildren();
});

describe('field with a floating label', () => {
  const create = (options: FloatingLabelFieldOptions) => new FloatingLabelField(options, document.body);

  test('shows values that are set, and marks an empty field', async () => {
    const field = create({
      slug: 'emails/primary',
      label: 'E-mail',
      classes: ['wide'],
      fieldParams: { maxLength: 9 },
    });
    const input = field.field as HTMLInputElement;
    const group = field.getWidget() as HTMLElement;
    // The slash of the slug is dropped in the class name, while the data attribute checked below
    // keeps it.
    expect(group.className).toContain('input-group floating-label empty emailsprimary wide');
    expect([
      input.maxLength,
      document.querySelector<HTMLElement>('.floating-input-parent')?.dataset.slug,
    ]).toEqual([9, 'emails/primary']);
    field.setValue('ada');
    expect([input.value, field.getValue()]).toEqual(['ada', 'ada']);
    // The value is there at once, but the class only changes with the next render.
    await vi.waitFor(() => expect(group.className).not.toContain('empty'));
    field.setValue('');
    await vi.waitFor(() => expect(group.className).toContain('empty'));
    field.dispose();
    expect(document.querySelector('input')).toBeNull();
  });

  test.each<[FloatingLabelFieldOptions, boolean]>([
    [{ type: 'password', revealable: true }, true],
    [{ type: 'text', revealable: true }, false],
  ])('%j can reveal its value: %s', async (options, isRevealable) => {
    // A description of only spaces counts as none.
    const field = create({ ...options, value: 'secret', description: '  ' });
    expect(field.getWidget()?.matches('.with-reveal-icon.reveal-icon-hidden')).toBe(isRevealable);
    expect(document.querySelector('.floating-description')).toBeNull();
    // The text field has no such button, so nothing is clicked and its type is "text" from the
    // start.
    document.querySelector<HTMLElement>('.reveal-icon')?.click();
    await vi.waitFor(() => expect([field.field?.type, field.field?.value]).toEqual(['text', 'secret']));
  });

  test('is highlighted, and focused unless disabled', () => {
    const field = create({ placeholder: 'Code' });
    field.highlight(true);
    expect(field.getWidget()?.style.backgroundColor).not.toBe('');
    // With `skipFocus` the focus stays where it was, on the body.
    expect(document.activeElement).toBe(document.body);
    field.highlight();
    expect(document.activeElement).toBe(field.field);
  });

  test('renders nothing without a parent', () => {
    const field = new FloatingLabelField({ value: 'a' });
    expect([field.field, field.getWidget(), field.getValue()]).toEqual([null, null, '']);
  });
});

describe('calendar', () => {
  // The time is 15:00, so that the tests also show that days are cut to midnight.
  const march = (day: number) => new Date(2027, 2, day, 15);
  const dayOf = (date: Date) => date.getDate();

  test('does not select a day before the minimum', () => {
    const onSelect = vi.fn();
    const calendar = new Calendar({ date: march(10), parent: document.body, onSelect });
    // The 10th is after the new minimum, the 8th, so the selection stays and `onSelect` is not
    // called.
    calendar.updateMinDate(march(8));
    expect([dayOf(calendar.getDate()), onSelect.mock.calls.length]).toEqual([10, 0]);
    // Now the 10th is too early: the 12th is selected instead and reported once, as midnight.
    calendar.updateMinDate(march(12));
    expect(onSelect.mock.calls).toEqual([[new Date(2027, 2, 12)]]);
    document.querySelector<HTMLElement>('.calendar [class*="day--015"]')?.click();
    expect(dayOf(calendar.getDate())).toBe(15);
    // The 11th is before the minimum, so the click changes nothing and the 15th stays selected.
    document.querySelector<HTMLElement>('.calendar [class*="day--011"]')?.click();
    expect(dayOf(calendar.getDate())).toBe(15);
  });

  test.each([
    ['en', 'sun', '26'],
    ['de', 'mon', '27'],
  ])('starts weeks in "%s" on %s', (key, weekday) => {
    language = key;
    // Without a parent, the calendar is placed right after the input.
    const input = document.body.appendChild(document.createElement('input'));
    new Calendar({ input });
    expect(input.nextElementSibling?.querySelector('.react-datepicker__day-name')?.textContent).toContain(
      weekday,
    );
  });
});

/**
 * The button stands for the caller that says there is more to load; until then scrolling has no
 * effect.
 */
function List({ loadMore }: { loadMore: () => Promise<boolean> }) {
  const { onScroll, setShouldLoadMoreAtBottom } = useInfiniteScroll(loadMore);
  return (
    <>
      <button type="button" onClick={() => setShouldLoadMoreAtBottom(true)} />
      <div id="list" onScroll={onScroll} />
    </>
  );
}

test('loads one page at a time near the end of the list, until there are no more', async () => {
  // The first page says that more follow, the second that it was the last.
  const answers = [true, false];
  const loadMore = vi.fn(async () => answers.shift() ?? true);
  mount(document.body.appendChild(document.createElement('div')), <List loadMore={loadMore} />);
  const list = document.getElementById('list') as HTMLElement;
  // jsdom has no layout, so the sizes are set by hand. At 1400 the distance to the end is 2000 -
  // 1400 - 500 = 100, below the limit of 400; at 100 it is 1400.
  Object.defineProperties(list, { scrollHeight: { value: 2000 }, clientHeight: { value: 500 } });
  const scrollTo = async (top: number) => {
    list.scrollTop = top;
    list.dispatchEvent(new Event('scroll'));
    // The second event arrives while the first load is still running and must not start another.
    list.dispatchEvent(new Event('scroll'));
    await new Promise(resolve => setTimeout(resolve));
    return loadMore.mock.calls.length;
  };
  // Near the end, but loading has not been switched on yet.
  expect(await scrollTo(1400)).toBe(0);
  document.querySelector('button')?.click();
  // Too far from the end, then two loads; the last scroll does nothing because the second load
  // answered false.
  expect([await scrollTo(100), await scrollTo(1400), await scrollTo(1400), await scrollTo(1400)]).toEqual([
    0, 1, 2, 2,
  ]);
});
