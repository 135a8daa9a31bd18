/** Helpers to read editor contents and widget names. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { sanitize } from '~/ui/util/ui/html';
import type { FieldContents, FieldValue, FormContents } from '../FormContents';

/** Only rich text is sanitised: text fields decode their values themselves and keep unedited ones as stored. */
function clean(value: FieldValue | null | undefined, isRichText: boolean) {
  if (typeof value !== 'string' || !isRichText || !FlagMgr.has(FeatureFlag.EDITOR_VALUE_SANITIZATION))
    return value;
  return sanitize(value, 'basic', { allowComments: true });
}

/** Returns a field's value for every locale of the contents; null if it has none. */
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

/** The native shell resolves the app's files relative to its start page. */
export const getLocalPath = (path: string) => (App.isNative ? '' : '/') + path.replace(/^\//, '');

/** Returns "VideoBlock" for "trovane.content.video.VideoBlock". */
export const extractWidgetType = (name?: string | null) => name?.split('.').at(-1) ?? '';
