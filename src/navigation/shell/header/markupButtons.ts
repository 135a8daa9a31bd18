/**
 * Prepares the buttons of the markup header for the platform: which one leads back, and the text that Android shows on
 * it.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type {
  FilledHeaderOptions,
  HeaderButton,
  HeaderButtonElement,
  HeaderButtonSpec,
} from './HeaderOptions';

export interface MarkupButtonSpec extends HeaderButtonSpec {
  /** Replaces the text. */
  content?: Node[];
}
export type MarkupButton = MarkupButtonSpec | HeaderButtonElement;

export const isElement = (button: HeaderButton | null): button is HeaderButtonElement =>
  button instanceof Element;

export const isBackButton = (button: MarkupButton | undefined): button is MarkupButtonSpec =>
  !!button && !isElement(button) && button.type === 'back';

export function createText(tag: 'span' | 'small', className: string, text: string): HTMLElement {
  const element = domUtil.createEl(tag, className);
  element.textContent = text;
  return element;
}

export function createTitleIcon(icon: string): HTMLElement {
  const element = createText('span', 'we-icon title-icon', icon);
  element.setAttribute('aria-hidden', 'true');
  return element;
}

function completeFirstButton(button: HeaderButtonSpec = {}): MarkupButtonSpec {
  const text = button.text === undefined ? we.i18n.get('back') : button.text;
  return { ...button, type: button.type ?? 'back', text, label: button.label ?? text };
}

/** Android shows the title next to the arrow, as part of the back button. */
function getBackContent({ type, title, subtitle }: FilledHeaderOptions, ownText = ''): Node[] {
  const isEditor = type === 'header-editor';
  const isDropdown = type === 'dropdown-title-header';
  const text = isEditor ? ownText : title?.text;
  return [
    !isEditor && title?.icon && createTitleIcon(title.icon),
    !isDropdown && text && createText('span', 'title-span', text),
    ...(!isDropdown && subtitle
      ? [document.createTextNode(' '), createText('small', 'subtitle', subtitle)]
      : []),
  ].filter(node => !!node);
}

/** Does not change the given list or its items, because pages reuse them for several headers. */
export function prepareMarkupButtons(options: FilledHeaderOptions): MarkupButton[] {
  const [first, ...others] = options.buttons;
  const firstButton = isElement(first) ? first : first !== null && completeFirstButton(first);
  const buttons: MarkupButton[] = [firstButton, ...others].filter(button => !!button);
  const [back] = buttons;
  if (!isBackButton(back)) return buttons;
  if (!App.isMobile) return buttons.slice(1);
  if (!App.isAndroid || !options.title) return buttons;

  back.content = getBackContent(options, back.text);
  const keepsTitle = options.type === 'search-header' || options.type === 'dropdown-title-header';
  if (!keepsTitle) options.title = null;
  return buttons;
}
