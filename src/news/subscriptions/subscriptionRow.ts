/** A row of the channel or group list: a title and, if the user may see the subscription, a checkbox. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Subscription } from './Subscription';

export function renderRow(
  id: string,
  title: HTMLElement,
  subscription?: Subscription,
  isFolder = false,
): HTMLElement {
  const row = domUtil.createEl('div', isFolder ? 'item' : 'item channel', null, { 'data-id': id });
  row.append(title);
  if (!subscription) return row;

  const isForced = subscription.forcedSubscription;
  const actions = domUtil.createEl('div', 'actions', null, null, row);
  const control = domUtil.createEl('div', 'action subscribe', null, null, actions);
  const inputAttributes = { type: 'checkbox', 'aria-label': title.textContent };
  const input = domUtil.createEl('input', 'subscribe-input', null, inputAttributes, control);
  // The button is only decorative. The actual checkbox is invisible and on top of it.
  const iconAttributes = { type: 'button', tabindex: -1, 'aria-hidden': true };
  const icon = domUtil.createEl('button', 'subscribe-icon', null, iconAttributes, control);
  input.disabled = icon.disabled = isForced;
  control.classList.toggle('forced', isForced);
  row.classList.toggle('clickable', App.isMobile && !isForced);
  setChecked(row, subscription.subscribed);
  return row;
}

export function setChecked(row: Element, isChecked: boolean) {
  const input = row.querySelector<HTMLInputElement>('.subscribe-input');
  if (!input) return;
  input.checked = isChecked;
  row.classList.toggle('checked', isChecked && row.classList.contains('channel'));
}

/** Phones round the corners of the first and last row. */
export function markEnds(element: Element, index: number, count: number) {
  element.classList.toggle('first', App.isMobile && index === 0);
  element.classList.toggle('last', App.isMobile && index === count - 1);
}
