/** Reduces the form's changes to what the user has changed. */
import type { FormChangeSet, FormContents } from '../FormContents';

/**
 * The form also returns null for values that were empty and still are. Sent, they would delete what a colleague has
 * written there meanwhile, or create a deleted language again.
 */
export function omitStillEmpty(changes: FormChangeSet, loaded: FormContents = {}): FormChangeSet {
  const changed: FormChangeSet = {};
  for (const [locale, values] of Object.entries(changes)) {
    const entries = Object.entries(values ?? {}).filter(([slug, value]) => value || loaded[locale]?.[slug]);
    if (!values || entries.length) changed[locale] = values && Object.fromEntries(entries);
  }
  return changed;
}
