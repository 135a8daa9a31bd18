// @vitest-environment jsdom
import type { ComponentProps } from 'react';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { Dialog } from '../dialog/Dialog';
import { Search, type SearchOptions } from './Search';
import { SearchField } from './SearchField';

// Some tests change `touch` or `authMgr` on the shared `we`, so both are set anew each time. The
// fake timers control the pauses (200 ms) and the transition (350 ms).
beforeEach(() => {
  vi.useFakeTimers();
  const i18n = { get: (key: string) => key };
  Object.assign(we, { i18n, mobile: false, touch: false, authMgr: { isPrivilegedArea: () => false } });
  document.body.replaceChildren();
});

/** Sets the text as a browser does, so that components are notified. */
function type(input: HTMLInputElement, text: string) {
  // React shadows `value` on the element to remember the last text, and ignores an `input` event
  // if nothing seems to have changed. The prototype's setter bypasses that record.
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, text);
  input.dispatchEvent(new Event('input', { bubbles: true }));
}
/**
 * The key goes to whatever has the focus, so a test must focus the field first.
 */
const press = (key: string) =>
  document.activeElement?.dispatchEvent(
    new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }),
  );

describe('search of the older screens', () => {
  function create(options: SearchOptions) {
    // The given options come last, so a test can override these defaults, as the one for the
    // toggle button does.
    const search = new Search({ activeByDefault: true, skipFocus: true, ...options });
    document.body.append(search.getWidget());
    return search;
  }

  test('searches once after typing, and not if the field was cleared', () => {
    const [searchFn, clearFn] = [vi.fn(), vi.fn()];
    const { input, clearBtn, content } = create({ searchFn, clearFn });
    // Each text restarts the pause, so only 'abc' is reported.
    for (const text of ['a', 'ab', 'abc']) type(input, text);
    vi.advanceTimersByTime(200);
    expect(searchFn.mock.calls).toEqual([['abc']]);
    expect(content.className).toContain('with-user-input');

    type(input, 'abcd');
    // Clearing sets `term` to '' at once. When the pending 'abcd' is due, it no longer matches and
    // is dropped.
    clearBtn.click();
    vi.advanceTimersByTime(200);
    expect([searchFn.mock.calls.length, clearFn.mock.calls.length, input.value]).toEqual([1, 1, '']);
    expect(content.className).not.toContain('with-user-input');
  });

  test('does not search while hidden, and is cleared after closing', () => {
    const options = { searchFn: vi.fn(), clearFn: vi.fn(), cancelFn: vi.fn() };
    const search = create({ ...options, term: 'first' });
    expect(options.searchFn.mock.calls).toEqual([['first']]);
    // Hiding empties the field 350 ms later, even if it is shown again by then. `show` does not
    // search, and `cancelFn` is called only because the field was active.
    search.cancel();
    search.show();
    vi.advanceTimersByTime(350);
    expect([search.input.value, search.term, options.cancelFn.mock.calls.length]).toEqual(['', '', 1]);
    search.hide();
    // While hidden, typing still updates `term` but reports nothing, and `clear` empties the field
    // without calling `clearFn`. The one search counted is that for 'first'.
    type(search.input, 'more');
    search.clear();
    vi.advanceTimersByTime(350);
    expect([options.searchFn.mock.calls.length, options.clearFn.mock.calls.length]).toEqual([1, 0]);
  });

  test('is cleared by Escape before the dialog around it closes, except on touch devices', () => {
    const search = create({ term: 'canteen' });
    new Dialog({ content: search.widget, noAnimations: true });
    search.input.focus();
    // The field holds 'canteen', so the first Escape is used up by clearing it. On the second it
    // is empty, `clearByKey` returns false and the key reaches the dialog.
    press('Escape');
    expect([search.input.value, search.input.isConnected]).toEqual(['', true]);
    press('Escape');
    expect(search.input.isConnected).toBe(false);
    search.dispose();
    // The hotkey is decided on when a search is created, so this takes a new instance.
    Object.assign(we, { touch: true });
    expect(create({}).hotkey).toBeUndefined();
  });

  test('submits a form, and is placed in a header if framed', () => {
    // A regular function, since `frame` calls it with `new`, which an arrow function does not
    // allow.
    const Header = vi.fn(function (this: { getWidget: () => Element }) {
      this.getWidget = () => document.createElement('header');
    });
    Object.assign(we, { ui: { ...we.ui, widget: { Header } } });
    const submitFn = vi.fn();
    const { input, form, content } = create({ submitFn, renderAsForm: true, framed: true });
    type(input, 'pass road');
    // `dispatchEvent` returns false if a listener prevented the default, which here would be the
    // browser sending the form. This works only with a cancelable event.
    expect(form?.dispatchEvent(new Event('submit', { cancelable: true }))).toBe(false);
    vi.advanceTimersByTime(200);
    expect(submitFn.mock.calls).toEqual([['pass road']]);
    const options = {
      type: 'search-header',
      asOverlay: true,
      bypassComponent: true,
      title: { dom: content },
    };
    expect(Header).toHaveBeenCalledWith(expect.objectContaining(options));
  });

  test('has a toggle button in the administration', () => {
    // Must precede `create`: the area is read once, when the search is constructed.
    Object.assign(we, { authMgr: { isPrivilegedArea: () => true } });
    const toggleFn = vi.fn();
    const search = create({ activeByDefault: false, toggleFn });
    search.getToggle()?.click();
    expect([search.getToggle()?.className, search.widget.className]).toEqual([
      'search we-icon active',
      'search-container input-group with-button visible',
    ]);
    search.getToggle()?.click();
    // `toggleFn` is called after the state has changed, so it receives the new one: true for
    // showing, then false for hiding.
    expect(toggleFn.mock.calls).toEqual([[true], [false]]);
  });
});

describe('search field', () => {
  // Shared by the calls of `render`, so that a second call updates the mounted field and `input`
  // stays the same element.
  const container = document.createElement('div');
  const render = (props: ComponentProps<typeof SearchField>) => {
    document.body.append(container);
    mount(container, <SearchField {...props} />);
    return container.querySelector('input') as HTMLInputElement;
  };

  test('searches after a pause, can be cleared, and accepts an external value', async () => {
    const [onQuery, onClear, onEnter] = [vi.fn(), vi.fn(), vi.fn()];
    const props = { onQuery, onClear, onEnter, enableDebounce: true };
    const input = render(props);
    for (const text of ['a', 'ab']) type(input, text);
    expect(onQuery).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(200);
    expect(onQuery.mock.calls).toEqual([['ab']]);

    type(input, 'abc');
    container.querySelector<HTMLElement>('[aria-label="Search.cancel"]')?.click();
    await vi.advanceTimersByTimeAsync(200);
    // Clearing cancels the pending 'abc' and reports '' without a pause. The further 200 ms show
    // that 'abc' does not follow.
    expect([onQuery.mock.calls, onClear.mock.calls.length]).toEqual([[['ab'], ['']], 1]);
    expect([input.value, document.activeElement]).toEqual(['', input]);

    type(input, 'canteen');
    // Reaches the field because clearing it has moved the focus there.
    press('Enter');
    expect(onEnter).toHaveBeenCalledOnce();
    // Going from undefined to '' counts as a change and replaces 'canteen'. Afterwards the
    // external value stays the same, so 'next' is kept.
    render({ ...props, externalValue: '' });
    expect(input.value).toBe('');
    type(input, 'next');
    expect(input.value).toBe('next');
  });
});
