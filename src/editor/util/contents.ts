/** Helpers for reading editor contents and the names in them. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { sanitize } from '~/ui/util/ui/html';
import type { FieldContents, FieldValue, FormContents } from '../FormContents';

/** Text fields read their values as text, and return an unedited one as it was stored. */
function clean(value: FieldValue | null | undefined, isRichText: boolean) {
  if (typeof value !== 'string' || !isRichText || !FlagMgr.has(FeatureFlag.EDITOR_VALUE_SANITIZATION))
    return value;
  return sanitize(value, 'basic', { allowComments: true });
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
