/** Creates small elements for hand-built markup: text, icons and links inside the app. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { classNames } from './classNames';

type Attributes = Parameters<typeof domUtil.createEl>[3];

/** Unlike `domUtil.createEl`, never treats the text as markup. */
export function createTextEl<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  className: string,
  text: string,
  attributes?: Attributes,
  parent?: Element | null,
): HTMLElementTagNameMap[K] {
  const element = domUtil.createEl(tag, className, null, attributes, parent);
  element.textContent = text;
  return element;
}

/** Hidden from screen readers. */
export const createIcon = (char: string) => createTextEl('span', 'we-icon', char, { 'aria-hidden': true });

export function createAppLink(href: string, className = ''): HTMLAnchorElement {
  const classes = classNames('internal-link', className, App.isTouchDevice && 'clickable');
  return domUtil.createEl('a', classes, null, { href });
}
