/** The label that marks a language. */
import { normalizeLanguageKey } from '~/foundation/state/i18n/languages';

const _getFlagKey = (locale: string) => normalizeLanguageKey(locale);

export const getFlagElementClasses = (locale?: string | null) =>
  locale ? `lang lang-${_getFlagKey(locale)}` : undefined;

export function getFlagElement(locale?: string | null): HTMLSpanElement | undefined {
  if (!locale) return undefined;
  const element = document.createElement('span');
  // The cast holds because a missing or empty locale has already returned above, the one case in
  // which `getFlagElementClasses` gives undefined.
  element.className = getFlagElementClasses(locale) as string;
  return element;
}
