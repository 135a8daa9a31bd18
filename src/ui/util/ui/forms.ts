/** Helpers for fields and file inputs, and small things that screens ask of the device. */
import { App } from '~/foundation/app/App';
import { normalizeLanguageKey } from '~/foundation/state/i18n/languages';

/** Empties a file input, so that the same file can be picked again. */
export function clearFileInput(input: HTMLInputElement) {
  input.value = '';
  if (!input.files?.length || !input.parentNode) return;
  const form = document.createElement('form');
  input.replaceWith(form);
  form.append(input);
  form.reset();
  form.replaceWith(input);
}

/** `accepted` is a list such as "image/*, application/pdf". */
export function checkMimeType(file: { type?: string } | null | undefined, accepted = '*'): boolean {
  if (!file?.type) return false;
  const list = accepted.replaceAll(' ', '');
  if (!list || list === '*') return true;
  const [major, minor] = file.type.split('/');
  const minors = list.split(',').flatMap(type => {
    const [acceptedMajor, acceptedMinor] = type.split('/');
    return acceptedMajor === major ? [acceptedMinor] : [];
  });
  return minors.length > 0 && (!minor || minors.includes(minor) || minors.includes('*'));
}

/** Lets a text area grow with its content, up to `maximum` pixels; beyond that it scrolls. */
export function autogrowSimple(maximum: number, event: Event) {
  const field = event.target as HTMLTextAreaElement;
  // Measured without its former height, so that it also shrinks.
  field.style.height = 'auto';
  const { scrollHeight } = field;
  const isFull = scrollHeight > maximum;
  field.style.height = `${isFull ? maximum : scrollHeight}px`;
  field.style.overflow = isFull ? 'auto' : 'hidden';
}

export const selectInput = (input?: HTMLInputElement | HTMLTextAreaElement | null) => input?.select();

/** 0 upright, 90 lying, or the device's own value. */
export function getScreenOrientation(): number {
  if (typeof window.orientation === 'number') return window.orientation;
  return window.innerHeight > window.innerWidth ? 0 : 90;
}

const _getFlagKey = (locale: string) => normalizeLanguageKey(locale);

export const getFlagElementClasses = (locale?: string | null) =>
  locale ? `lang lang-${_getFlagKey(locale)}` : undefined;

export function getFlagElement(locale?: string | null): HTMLSpanElement | undefined {
  if (!locale) return undefined;
  const element = document.createElement('span');
  element.className = getFlagElementClasses(locale) as string;
  return element;
}

/** Also between documents, such as into the editor's frame. */
export function copyCSSRules(source?: HTMLStyleElement | null, target?: HTMLStyleElement | null) {
  const sheet = target?.sheet;
  if (!sheet) return;
  for (const rule of source?.sheet?.cssRules ?? []) sheet.insertRule(rule.cssText, sheet.cssRules.length);
}

/** On iOS a swipe over a wide table scrolls the table and does not turn the page. */
export function preventSnapSwipeOnTable(container?: Element | null) {
  if (!App.isIOS) return;
  const keepInside = (event: Event) => event.stopPropagation();
  for (const table of container?.querySelectorAll<HTMLElement>('table, .table-wrap') ?? []) {
    if (table.scrollWidth <= table.clientWidth) continue;
    for (const event of ['touchstart', 'touchmove'])
      table.addEventListener(event, keepInside, { passive: true });
  }
}
