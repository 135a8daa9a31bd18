/** What the editor loads and saves: values by content locale and field slug. */
import type { ImageVariants, PostVideo, StoredMedia } from '~/foundation/server/records';

export type EditorImageValue = ImageVariants;
export type EditorVideoValue = PostVideo & { title?: string };

/** Text and rich-text fields contain a string. An image uploaded through the media API is a `StoredMedia`. */
export type FieldValue = string | EditorImageValue | EditorVideoValue | StoredMedia;

/** A field's values by locale. */
export type FieldContents<Value = FieldValue> = Record<string, Value | null | undefined>;

/** A locale's values by slug. */
export type LocaleContents = Record<string, FieldValue | null | undefined>;

export type FormContents = Record<string, LocaleContents>;

/** Contains only changes. A null slug deletes the value, a null locale removes the language. */
export type FormChangeSet = Record<string, LocaleContents | null>;
