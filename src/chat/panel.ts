/** Shared by the contact picker and the group settings. On a desktop each is a panel that covers its parent. */
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import './panel.css';

/** Makes everything beneath the panel inert. Call the returned function to undo this and restore the focus. */
export function coverParent(panel: HTMLElement, parent: HTMLElement): () => void {
  const opener = document.activeElement;
  const covered = [...parent.querySelectorAll(':scope > :not([inert])')];
  for (const element of covered) element.setAttribute('inert', '');
  parent.append(panel);
  return () => {
    for (const element of covered) element.removeAttribute('inert');
    if (document.activeElement === document.body && opener instanceof HTMLElement) opener.focus();
  };
}

/** A text button for the desktop header of a panel. */
export function createPanelButton(className: string, text: string, action: (event: Event) => void) {
  const button = createTextEl('button', `${className} light no-styles`, text, { type: 'button' });
  button.addEventListener('click', action);
  return button;
}

export const createGroupPic = () =>
  createTextEl('span', 'user-pic we-icon group-icon', IconChar.group, { 'aria-hidden': true });
