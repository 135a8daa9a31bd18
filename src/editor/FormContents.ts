/** What the editor loads and saves: values by content locale and field slug. */
import type { ImageVariants, PostVideo, StoredMedia } from '~/foundation/server/records';

export type EditorImageValue = ImageVariants;
export type EditorVideoValue = PostVideo & { title?: string };

/** Text and rich-text fields hold a string. An image uploaded through the media API is its `StoredMedia`. */
export type FieldValue = string | EditorImageValue | EditorVideoValue | StoredMedia;

/** One field's values by locale. */
export type FieldContents<Value = FieldValue> = Record<string, Value | null | undefined>;

/** One locale's values by slug. */
export type LocaleContents = Record<string, FieldValue | null | undefined>;

export type FormContents = Record<string, LocaleContents>;

/** Only what differs from the baseline. A null slug deletes the value, a null locale drops the language. */
export type FormChangeSet = Record<string, LocaleContents | null>;
