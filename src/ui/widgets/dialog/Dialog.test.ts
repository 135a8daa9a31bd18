// @vitest-environment jsdom

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { joinMarkup, markup } from '~/foundation/app/markup';
import { setRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import Dialog, { type DialogOptions } from './Dialog';
import { centerDialogContents, dialogWheelGuard } from './dialogLayout';
import { ModalCounter } from './openDialogs';

/**
 * A selector without a match does nothing, so a missing button shows up only in the expectations
 * that follow.
 */
const click = (dialog: Dialog, selector: string) =>
  dialog.widget.querySelector<HTMLElement>(selector)?.click();
/**
 * Has to bubble, because `HotkeyRegistry` listens on the document and `handleEnter` on the
 * dialog's widget.
 */
const pressKey = (key: string, target: Element = document.body) =>
  target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));

beforeEach(() => {
  // Closing removes the widget after 300 ms and the pointer shield ends after 500 ms; fake timers
  // let the tests step over both.
  vi.useFakeTimers();
  Object.assign(we, { native: false, i18n: { get: (key: string) => key } });
  window.scrollTo = vi.fn() as never;
});
afterEach(() => {
  // `hide` closes every dialog, whereas `cancel` would leave one open that has `autoHide: false`
  // and a cancel callback.
  for (const dialog of Object.values(we._dialogs ?? {})) dialog.hide();
  // Has to run before the real timers return, or the pending removals would never happen and old
  // widgets would stay in the page for the next test.
  vi.runAllTimers();
  vi.useRealTimers();
});

test('a confirmation calls its callbacks once, and closes after either button', () => {
  const [onOk, onCancel, onHide] = [vi.fn(), vi.fn(), vi.fn()];
  const options: DialogOptions = {
    type: 'confirm',
    headline: markup`Sure?`,
    content: markup`Really?`,
    onHide,
  };
  const first = new Dialog(options, onOk, onCancel);
  click(first, '.ok-button');
  click(first, '.ok-button');
  // The button is still in the page during the transition, but `isOpen` is already false, so the
  // second click is ignored. The count drops at once because `hide` unregisters the dialog before
  // the transition.
  expect([onOk.mock.calls.length, onCancel.mock.calls.length, ModalCounter.dialogCount]).toEqual([1, 0, 0]);
  const second = new Dialog(options, onOk, onCancel);
  click(second, '.cancel-button');
  second.hide();
  // `onHide` is called when the transition ends, once for each of the two dialogs; the extra
  // `hide` on the second one adds no call.
  vi.runAllTimers();
  expect([onOk.mock.calls.length, onCancel.mock.calls.length, onHide.mock.calls.length]).toEqual([1, 1, 2]);
  expect(document.querySelector('.dialog')).toBeNull();
});

test('a dialog that nobody asked for focuses its box, and ignores a press beside it at first', () => {
  const dialog = new Dialog({ type: 'confirm', content: markup`Sign in?`, isUnasked: true });
  expect(document.activeElement).toBe(dialog._inner);
  const pressBeside = () => {
    // The click only counts if the press before it began beside the box and left of the scrollbar.
    // Without layout `clientWidth` is 0, so the offset has to be negative to be less than it.
    dialog.widget.dispatchEvent(new MouseEvent('pointerdown', { clientX: -1 }));
    dialog.widget.click();
  };
  pressBeside();
  expect(ModalCounter.dialogCount).toBe(1);
  // Exactly the duration of the shield; the same press now closes the dialog.
  vi.advanceTimersByTime(500);
  pressBeside();
  expect(ModalCounter.dialogCount).toBe(0);
});

test('without autoHide a dialog stays open until it is hidden', () => {
  const onOk = vi.fn();
  // The cancel callback is needed here: without one, `cancel` hides the dialog even if `autoHide`
  // is false.
  const dialog = new Dialog({ type: 'confirm', autoHide: false }, onOk, vi.fn());
  click(dialog, '.ok-button');
  click(dialog, '.ok-button');
  dialog.cancel();
  expect([onOk.mock.calls.length, ModalCounter.dialogCount]).toEqual([2, 1]);
});

test('a selection passes on the id of the chosen item, also for items added later', () => {
  const onOk = vi.fn();
  const dialog = new Dialog({ type: 'select', headline: markup`Loading`, autoHide: false }, onOk);
  const headline = dialog.widget.querySelector('h3');
  dialog.renderListItems([
    { id: 'a', text: markup`A` },
    { id: 'b', text: markup`B` },
  ]);
  // The click bubbles to the listener on the list, which looks the id up in the items stored by
  // `renderListItems`.
  click(dialog, '.ma-list .item.last button');
  expect(onOk.mock.calls[0][1]).toBe('b');
  // The same element, not just an equal one: new items must not cause the rest of the dialog to be
  // rendered again.
  expect(dialog.widget.querySelector('h3')).toBe(headline);
});

test('Escape closes the topmost dialog only, and none that has to be answered', () => {
  const order: string[] = [];
  new Dialog(
    { type: 'alert', content: document.createElement('div'), okButton: false, preventHide: true },
    () => order.push('forced'),
  );
  new Dialog({ type: 'confirm' }, undefined, () => order.push('top'));
  // Cancels a Japanese or Chinese word that is being typed.
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', isComposing: true }));
  expect(order).toEqual([]);
  pressKey('Escape');
  pressKey('Escape');
  // The first Escape stops at the dialog registered last. The second reaches the remaining one,
  // where `preventHide` makes `dismiss` do nothing.
  expect(order).toEqual(['top']);
  // `cancel` does not look at `preventHide`. As this alert has no OK button and was not confirmed,
  // `hide` calls its OK callback instead.
  Object.values(we._dialogs ?? {})[0].cancel();
  expect(order).toEqual(['top', 'forced']);
});

test('Enter in a field confirms, unless `submitByButton` is set', () => {
  const onOk = vi.fn();
  for (const submitByButton of [false, true]) {
    const content = document.createElement('input');
    new Dialog({ type: 'confirm', content, submitByButton }, onOk);
    pressKey('Enter', content);
  }
  // The field belongs to no form, so in the first round Enter clicks the OK button. In the second,
  // `handleEnter` returns early.
  expect(onOk).toHaveBeenCalledOnce();
});

test('texts cannot contain scripts', () => {
  const script = markup`<img src=x onerror="alert(1)"><script>alert(1)</script>`;
  // Written unescaped, the id would end its attribute and open a `b` element. Browsers drop a line
  // break inside a URL scheme, so the link would count as a script; no `a` element may come of it.
  const items = [{ id: 'a"><b', text: script, link: 'java\nscript:alert(1)' }];
  const { widget } = new Dialog({
    type: 'select',
    headline: script,
    content: script,
    okButtonText: script,
    items,
  });
  expect(widget.querySelector('script, [onerror], a, b')).toBeNull();
});

test('texts cannot contain styles, frames or form fields', () => {
  const style = markup`x<style>* { display: none }</style>`;
  const text = joinMarkup([style, markup`<iframe></iframe><form><input></form>`]);
  const options = { headline: text, content: style, cancelButtonText: text, items: [{ id: 'a', text }] };
  const { widget } = new Dialog({ type: 'select', ...options });
  expect(widget.querySelector('style, iframe, form, input')).toBeNull();
});

test('an alert has one button', () => {
  const { widget } = new Dialog({
    type: 'alert',
    cancelButtonText: markup`Cancel`,
    okButtonText: markup`Close`,
  });
  expect(widget.querySelector('.dialog-buttons')?.textContent).toBe('Close');
});

test('has an accessible name from the headline, the heading of its content, or its text', () => {
  const screen = document.createElement('div');
  screen.innerHTML = '<h2>Sign in</h2>';
  const names = [
    { headline: markup`Delete?`, content: markup`Really?` },
    { content: screen },
    { content: markup`Saved` },
  ].map(options => {
    const { widget } = new Dialog(options);
    const nameId = widget.getAttribute('aria-labelledby');
    // The id can be looked up because the constructor has already added the widget to the page.
    // All three dialogs are open together, so their ids must differ.
    return nameId ? document.getElementById(nameId)?.textContent : widget.getAttribute('aria-label');
  });
  expect(names).toEqual(['Delete?', 'Sign in', 'Saved']);
});

test('keeps the scroll position of the page', () => {
  Object.defineProperty(window, 'scrollY', { value: 300, configurable: true });
  const wrapper = document.createElement('div');
  wrapper.id = 'wrapper';
  document.body.append(wrapper);
  const [first, second] = [new Dialog(), new Dialog()];
  expect(wrapper.style.top).toBe('-300px');
  first.hide();
  // Both dialogs hold the scroll lock, so the page stays fixed until the last one has released it.
  expect(document.body.style.position).toBe('fixed');
  second.hide();
  expect([document.body.style.position, wrapper.style.top]).toEqual(['', '']);
  expect(window.scrollTo).toHaveBeenCalledWith(0, 300);
});

// Half of the free height: (500 - 300) / 2 = 100 and (500 - 399) / 2 = 50.5. At 400 the result
// would be 50, and no margin is set.
test.each([
  [300, '100px'],
  [399, '50.5px'],
  [400, ''],
])('centres a box %d px high in a dialog of 500 px with the margin %j', (height, margin) => {
  const { widget, _inner } = new Dialog();
  Object.defineProperty(widget, 'offsetHeight', { value: 500 });
  Object.defineProperty(_inner, 'offsetHeight', { value: height });
  // The constructor has centred the dialog before these heights were defined, so it has to be done
  // again.
  centerDialogContents();
  expect(_inner.style.marginTop).toBe(margin);
});

test('the mouse wheel scrolls a text area in the dialog, but not the page behind it', () => {
  const field = document.createElement('textarea');
  new Dialog({ content: field });
  Object.defineProperties(field, { scrollHeight: { value: 200 }, clientHeight: { value: 100 } });
  const isStopped = (deltaY: number) => {
    const event = new WheelEvent('wheel', { deltaY, cancelable: true });
    // The guard is called directly instead of through a dispatched event, so the target has to be
    // set by hand.
    Object.defineProperty(event, 'target', { value: field });
    dialogWheelGuard(event);
    return event.defaultPrevented;
  };
  // At the top of the field there are 200 - 100 = 100 px left to scroll down, but none up. At
  // `scrollTop` 100 it is the other way round.
  expect([isStopped(10), isStopped(-10)]).toEqual([false, true]);
  field.scrollTop = 100;
  expect(isStopped(10)).toBe(true);
});

test('shows a native confirmation on phones if the content is plain text', async () => {
  we.native = 'ios';
  const confirm = vi.fn(async () => true);
  setRuntimeAdapter({ confirm } as never);
  const onOk = vi.fn();
  new Dialog(
    {
      type: 'confirm',
      headline: markup`Q&amp;A`,
      content: markup`<p>Leave&nbsp;the</p><p>caf&eacute;<br>now?</p>`,
      nativeUI: true,
    },
    onOk,
  );
  // Also lets the promise of `confirm` settle, so that `showNatively` gets to call `_positive`.
  await vi.runAllTimersAsync();
  expect(confirm).toHaveBeenCalledWith(
    expect.objectContaining({ title: 'Q&A', message: 'Leave the café now?' }),
  );
  expect([onOk.mock.calls.length, ModalCounter.dialogCount]).toEqual([1, 0]);
  // An element cannot be shown as plain text, so the dialog opens in the page despite `nativeUI`.
  new Dialog({ type: 'confirm', content: document.createElement('input'), nativeUI: true });
  expect(ModalCounter.dialogCount).toBe(1);
});
