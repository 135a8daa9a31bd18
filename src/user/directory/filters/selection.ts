/** The selected values of the directory's filters, and the filter expression for the server. */

/** Selected values, keyed by the slug of their profile field. */
export type FilterSelection = Record<string, string[]>;

export const isEmptySelection = (selection: FilterSelection) => !Object.keys(selection).length;

/** Without values, the slug is removed from the selection. */
export function withValues(selection: FilterSelection, slug: string, values: string[]): FilterSelection {
  const { [slug]: _former, ...others } = selection;
  return values.length ? { ...selection, [slug]: values } : others;
}

export function toggleValue(selection: FilterSelection, slug: string, value: string): FilterSelection {
  const values = selection[slug] ?? [];
  return withValues(
    selection,
    slug,
    values.includes(value) ? values.filter(v => v !== value) : [...values, value],
  );
}

/** Returns undefined if nothing is selected. */
export function toFilterExpression(selection: FilterSelection): string | undefined {
  const groups = Object.entries(selection)
    .filter(([, values]) => values.length)
    .map(([slug, values]) => values.map(value => `profile.${slug} eq "${value.replace(/["\\]/g, '\\$&')}"`));
  return groups.map(terms => `(${terms.join(' or ')})`).join(' and ') || undefined;
}

/**
 * Validates a selection from the URL. Slugs are inserted into the expression unquoted, so only known ones are accepted.
 */
export function parseSelection(input: unknown, slugs: string[]): FilterSelection {
  const selection: FilterSelection = {};
  for (const [slug, values] of Object.entries(input ?? {})) {
    const texts = Array.isArray(values) ? values.filter(value => typeof value === 'string') : [];
    if (slugs.includes(slug) && texts.length) selection[slug] = [...new Set(texts)];
  }
  return selection;
}

export const getValueTitle = (value: string) => (value.trim() ? value : we.i18n.get('network.no-data'));
