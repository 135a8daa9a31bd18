// @vitest-environment jsdom
import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { Button } from './Button';
import { Switch, type SwitchProps } from './Switch';
import { ToggleSwitch } from './ToggleSwitch';

/**
 * The event bubbles so that React's listener further up receives it, and is cancelable because the
 * handler marks a handled key with `preventDefault`. A null element is skipped silently.
 */
const press = (element: Element | null, key: string) =>
  element?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));

function mountSwitch(props: SwitchProps) {
  const container = document.body.appendChild(document.createElement('div'));
  const ref = createRef<Switch>();
  mount(container, <Switch ref={ref} {...props} />);
  // Read straight after `mount`, so the switch has to be rendered by the time `mount` returns.
  const control = ref.current as Switch;
  return { control, container, element: control.getWidget() as HTMLElement };
}

test('a switch can be toggled by click, key and method, unless it is disabled', () => {
  const onToggle = vi.fn();
  const { control, element } = mountSwitch({
    onToggle,
    label: 'Email',
    status: 'true' as unknown as boolean,
  });
  // The string "true" does not count as on.
  expect(control.getStatus()).toBe(false);
  element.click();
  press(element, 'Enter');
  press(element, 'a');
  control.toggle();
  control.toggle(false, true);
  expect(control.getStatus()).toBe(false);
  // The click turns it on, Enter off, "a" does nothing and `toggle()` turns it on again.
  // `toggle(false, true)` then turns it off without a call: four changes, three calls.
  expect(onToggle.mock.calls).toEqual([[true], [false], [true]]);

  control.disable();
  control.toggle();
  element.click();
  press(element, ' ');
  control.disable(false);
  control.toggle();
  // The three attempts while disabled add nothing to the three earlier calls; the toggle after
  // `disable(false)` is the fourth.
  expect(onToggle).toHaveBeenCalledTimes(4);
});

test('a controlled switch reverts until its props change', async () => {
  const onToggle = vi.fn();
  const { control, container, element } = mountSwitch({ updateViaProps: true, status: false, onToggle });
  element.click();
  expect(onToggle).toHaveBeenCalledWith(true);
  // The revert may follow after `click` has returned, so the check is repeated until it holds.
  await vi.waitFor(() => expect(control.getStatus()).toBe(false));
  // Mounting into the same container updates the existing instance, so `control` still refers to
  // the switch on the page.
  mount(container, <Switch updateViaProps status />);
  expect(control.getStatus()).toBe(true);
});

test('Enter and Space trigger a controlled switch', () => {
  const onClick = vi.fn();
  const container = document.body.appendChild(document.createElement('div'));
  mount(container, <ToggleSwitch onClick={onClick} />);
  for (const key of ['Enter', ' ', 'x']) press(container.firstElementChild, key);
  expect(onClick).toHaveBeenCalledTimes(2);
});

test('a button uses its label as accessible name only if it has no text', () => {
  const container = document.createElement('div');
  mount(
    container,
    <>
      <Button char="c" label="Close" className="a b a" flavorLight tabIndex={-1} />
      <Button text="Save" label="Close" />
    </>,
  );
  const [icon, text] = container.querySelectorAll('button');
  expect([icon.getAttribute('aria-label'), icon.tabIndex]).toEqual(['Close', -1]);
  // The repeated "a" is dropped, and the class for the flavor follows the caller's own.
  expect(icon.className).toMatch(/a b light/);
  expect([text.getAttribute('aria-label'), text.tabIndex, text.textContent]).toEqual([null, 0, 'Save']);
});
