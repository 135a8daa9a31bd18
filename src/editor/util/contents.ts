/** Helpers for reading editor contents and the names in them. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { parseInert } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import type { FieldContents, FieldValue, FormContents } from '../FormContents';

/** An input would show the sanitiser's entities. They stay only where they keep a text from being read as markup. */
function toInputText(value: string) {
  const flat = sanitize(value, 'flat');
  const text = parseInert(flat).textContent;
  return sanitize(text, 'flat') === flat ? text : flat;
}

function clean(value: FieldValue | null | undefined, isRichText: boolean) {
  if (typeof value !== 'string' || !FlagMgr.has(FeatureFlag.EDITOR_VALUE_SANITIZATION)) return value;
  return isRichText ? sanitize(value, 'basic', { allowComments: true }) : toInputText(value);
}

/** One field's value in every locale of the contents; null where it has none. */
export function getContentsBySlug<Value = FieldValue>(
  slug: string,
  contents?: FormContents | null,
  isRichText = false,
): FieldContents<Value> {
  const entries = Object.entries(contents ?? {}).map(([locale, values]) => [
    locale,
    clean(values?.[slug], isRichText) || null,
  ]);
  return Object.fromEntries(entries);
}

/** The native shell resolves the app's own files relative to its start page. */
export const getLocalPath = (path: string) => (App.isNative ? '' : '/') + path.replace(/^\//, '');

/** "VideoBlock" for "trovane.content.video.VideoBlock". */
export const extractWidgetType = (name?: string | null) => name?.split('.').at(-1) ?? '';
