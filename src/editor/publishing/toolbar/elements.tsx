/** Elements shared by the toolbar's boxes. */
import { createRef } from 'react';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { Switch } from '~/ui/widgets/controls/Switch';
import type { BoxContext } from './BoxContext';

export const appendBlock = (parent: Element, className: string) =>
  domUtil.createEl('div', className, null, null, parent);

/** Appends a box to the toolbar and returns its body. */
export function appendBox({ root, isClient }: BoxContext, className: string, title?: string): HTMLElement {
  // Callers get the inner body, so what they append ends up below the title.
  const box = appendBlock(root, `toolbar-widget active ${className}`);
  if (title) box.append(createTextEl(isClient ? 'h3' : 'h2', '', title));
  return appendBlock(box, 'widget-body');
}

/**
 * In the client, rows carry extra classes for its list layout; elsewhere `isClient &&` contributes
 * no class.
 */
export const appendRow = ({ isClient }: BoxContext, parent: Element, className = '') =>
  appendBlock(parent, classNames('option-wrapper', className, isClient && 'item with-switch'));

/** Shows the text on hover and focus. */
export function createHelpMarker(text: string, picture?: string): HTMLElement {
  // The tab index makes the marker reachable by keyboard, which showing the text on focus depends
  // on.
  const marker = domUtil.createEl('span', 'help tooltip-parent', null, { role: 'note', tabindex: 0 });
  const tooltip = createTextEl('span', 'tooltip left', text);
  // The picture has an empty alternative text because the tooltip's text already describes it.
  if (picture) domUtil.createEl('img', null, null, { loading: 'lazy', alt: '', src: picture }, tooltip);
  marker.append(createIcon(IconChar.help), tooltip);
  return marker;
}

/** A button that looks like a link. */
export function createAction(text: string, onClick: () => unknown, className = ''): HTMLButtonElement {
  // The explicit type keeps the button from submitting a form around it. The button is returned
  // without being attached, so the caller has to place it.
  const button = createTextEl('button', classNames('link-style', className), text, { type: 'button' });
  button.addEventListener('click', () => void onClick());
  return button;
}

/**
 * Exactly one of the two classes is present after a call, whatever the panel had before.
 */
export function setVisible(panel: HTMLElement, isVisible: boolean) {
  panel.classList.toggle('visible', isVisible);
  panel.classList.toggle('invisible', !isVisible);
}

interface SwitchRow {
  title: string;
  /** Accessible name of the switch. */
  description: string;
  status: boolean;
  disabled?: boolean;
  /**
   * Placed inside the label, but clicks on it do not toggle the switch.
   */
  help?: HTMLElement;
  onToggle(status: boolean): void;
}

/** Appends a switch with a label and returns the label. Clicking the label also toggles the switch. */
export function appendSwitch(context: BoxContext, row: HTMLElement, options: SwitchRow): HTMLElement {
  const { title, description, status, disabled, help, onToggle } = options;
  // Gives the label's click handler access to the mounted switch.
  const control = createRef<Switch>();
  // The class set here covers the initial status only; `onToggle` below keeps it in step
  // afterwards.
  const label = createTextEl('label', status ? 'active' : '', title);
  context.mount(
    appendBlock(row, 'switch-holder'),
    <Switch
      ref={control}
      label={description}
      status={status}
      disabled={disabled}
      touchActiveState
      onToggle={isOn => {
        // The label is updated before the caller is told, so a callback that reads the row sees
        // the new state.
        label.classList.toggle('active', isOn);
        onToggle(isOn);
      }}
    />,
  );
  if (help) label.append(help);
  // The switch is outside the label and not linked to it by an id, so the browser would not pass
  // the click on by itself.
  label.addEventListener('click', event => {
    // A click on the help marker bubbles up to the label and must not change the setting.
    if (!help?.contains(event.target as Node)) control.current?.toggle();
  });
  row.append(label);
  return label;
}
