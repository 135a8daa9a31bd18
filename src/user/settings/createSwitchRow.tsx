/** A settings row with a switch. On touch devices a tap anywhere in the row toggles it. */
import { createRef } from 'react';
import { App } from '~/foundation/app/App';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { Switch } from '~/ui/widgets/controls/Switch';
import type { BaseSettingsPage } from './BaseSettingsPage';

interface SwitchRowOptions {
  text: string;
  /** The switch's label for screen readers, if it differs from the text. */
  label?: string;
  toggleType?: string;
  isOn: boolean;
  onToggle: (isOn: boolean) => void;
}

export interface SwitchRow {
  element: HTMLElement;
  /** Does not call `onToggle`. */
  set(isOn: boolean): void;
}

export function createSwitchRow(page: BaseSettingsPage, options: SwitchRowOptions): SwitchRow {
  const { text, label = text, toggleType, isOn, onToggle } = options;
  const control = createRef<Switch>();
  const classes = classNames(
    'item with-switch',
    toggleType && `toggle-${toggleType}`,
    App.isTouchDevice && 'clickable',
  );
  const element = createTextEl('div', classes, text, { 'data-toggle-type': toggleType });
  element.append(
    page.host(<Switch ref={control} status={isOn} label={label} onToggle={onToggle} touchActiveState />),
  );
  element.addEventListener('click', ({ target }) => {
    if (App.isTouchDevice && target === element) control.current?.toggle();
  });
  return { element, set: value => control.current?.toggle(value, true) };
}
