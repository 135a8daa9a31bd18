// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Accessibility } from './Accessibility';

const get = (id: string) => document.getElementById(id) as HTMLElement;

// `attemptFocus` refuses while `we.mobile` is true, so each test starts with it off and an empty
// page.
beforeEach(() => {
  we.mobile = false;
  document.body.innerHTML = '';
});

// The columns are the name, the event, and the expected results of `isKeyboardEvent` and
// `isTriggerEvent`. The two differ on purpose: a mouse press counts for the first only, a click
// for the second only.
it.each([
  ['click', { type: 'click', which: 1 }, false, true],
  ['mouse press', { type: 'mousedown', which: 1 }, true, false],
  ['Enter', { key: 'Enter' }, true, true],
  ['Space as key', { key: ' ' }, true, true],
  ['Space as key code', { keyCode: 32 }, true, true],
  ['a letter', { key: 'a' }, true, false],
  ['nothing', undefined, false, false],
])('%s', (_name, event, isKeyboard, isTrigger) => {
  expect(Accessibility.isKeyboardEvent(event)).toBe(isKeyboard);
  expect(Accessibility.isTriggerEvent(event)).toBe(isTrigger);
});

// An explicit tabindex of 0 is checked before the disabled state, which is why the disabled button
// with one passes and the one without fails.
it.each([
  ['<a href="/x"></a>', true],
  ['<a href="/x" rel="ignore"></a>', false],
  ['<a></a>', false],
  ['<button></button>', true],
  ['<button disabled></button>', false],
  ['<button disabled tabindex="0"></button>', true],
  ['<input type="file">', false],
  ['<div role="textbox"></div>', true],
  ['<div></div>', false],
])('is focusable: %s', (html, expected) => {
  // The markup must start with the element itself, as `firstChild` would otherwise be a text node.
  document.body.innerHTML = html;
  expect(Accessibility.isFocusable(document.body.firstChild)).toBe(expected);
});

describe('focus', () => {
  it('moves to the first or last element that can be focused with the Tab key', () => {
    document.body.innerHTML =
      '<div id="head"><p>x</p><div id="text" role="button"></div><button id="b"></button></div>';
    // The paragraph holds nothing focusable, so the search goes on to `#text`. That element has no
    // tabindex, and `attemptFocus` gives it -1 so that it can take the focus.
    expect(Accessibility.focusFirstDescendant(get('head'))).toBe(true);
    expect(document.activeElement).toBe(get('text'));
    expect(Accessibility.focusLastDescendant(get('head'))).toBe(true);
    expect(document.activeElement).toBe(get('b'));
    // The button is focusable natively, so it must not have been given -1, which would take it out
    // of the tab order.
    expect(get('b').tabIndex).toBe(0);
    we.mobile = true;
    expect(Accessibility.attemptFocus(get('text'))).toBe(false);
  });

  it('stays inside the newest focus trap, and returns to the previous one afterwards', () => {
    document.body.innerHTML = `<button id="outside"></button>
      <div id="first"><button id="f1"></button><button id="f2"></button></div>
      <div id="second"><button id="s1"></button></div><div class="tox-hugerte-aux"><button id="menu"></button></div>`;
    const first = Accessibility.trapFocus(get('first'));
    get('f1').focus();
    // Leaving the trap first sends focus to `f1`. That is also where it was before, which is taken
    // as tabbing backwards, so it moves on to `f2`.
    get('outside').focus();
    expect(document.activeElement, 'backwards past the first').toBe(get('f2'));
    // Now `f2` was last, so landing on `f1` differs from it and focus stays there.
    get('outside').focus();
    expect(document.activeElement, 'forwards past the last').toBe(get('f1'));
    // The editor's menus lie outside the dialog but may take the focus, and the trap leaves its
    // last element unchanged.
    get('menu').focus();
    expect(document.activeElement).toBe(get('menu'));
    // Makes `f2` the element to return to once the second trap ends.
    get('f2').focus();

    const second = Accessibility.trapFocus(get('second'));
    // Only the newest trap listens, so `f1` now counts as outside and focus goes to `s1`.
    get('f1').focus();
    expect(document.activeElement).toBe(get('s1'));
    Accessibility.untrapFocus(second);
    expect(document.activeElement).toBe(get('f2'));
    Accessibility.untrapFocus(first);
    // With no trap left, focus may stay anywhere.
    get('outside').focus();
    expect(document.activeElement).toBe(get('outside'));
  });
});

it('triggers clicks by key on elements with a button-like role, and shows the focus outline only for keyboard users', () => {
  we.mobile = true;
  Accessibility.setupGlobalListeners();
  document.body.innerHTML = '<div id="option" role="option"></div><input id="field" value="x">';
  const clicked = vi.fn();
  get('option').addEventListener('click', clicked);
  // The events bubble because the listeners under test are global and not on the element.
  const press = (key: string, type = 'keydown', target = get('option')) =>
    target.dispatchEvent(new KeyboardEvent(type, { key, bubbles: true, cancelable: true }));
  press('Enter');
  expect(clicked, 'no accessibility mode').not.toHaveBeenCalled();

  we.mobile = false;
  // Set up a second time, now in accessibility mode.
  Accessibility.setupGlobalListeners();
  press('Enter');
  press('a');
  // Exactly one click: Enter causes it, the letter adds none, and the repeated setup does not
  // double it.
  expect(clicked).toHaveBeenCalledOnce();

  expect(document.body.className).toBe('using-mouse');
  // Releasing Tab on the option reveals the outline by removing the class; releasing it in the
  // text field brings the class back.
  press('Tab', 'keyup');
  expect(document.body.className).toBe('');
  press('Tab', 'keyup', get('field'));
  expect(document.body.className).toBe('using-mouse');
});

it('cancels clicks in areas with "prevent-clicks"', () => {
  // The link is only a descendant of the marked area, so the check has to look at ancestors.
  document.body.innerHTML = '<div class="prevent-clicks"><a id="in"></a></div><a id="out"></a>';
  const click = (id: string) => {
    const event = new MouseEvent('click', { bubbles: true, cancelable: true });
    get(id).dispatchEvent(event);
    // The order matters: the call may cancel the event, and `defaultPrevented` is read after it.
    // This works only because the event was created as cancelable.
    return [Accessibility.cancelEventIfPrevented(event), event.defaultPrevented];
  };
  expect([click('in'), click('out')]).toEqual([
    [true, true],
    [false, false],
  ]);
});
