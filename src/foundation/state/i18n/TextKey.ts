/** The keys of the interface texts, taken from their files in `resources/`. Only types are imported, no texts. */
import type chat from '../../../../resources/chat.json';
import type content from '../../../../resources/content.json';
import type editorFields from '../../../../resources/editor-fields.json';
import type editorForm from '../../../../resources/editor-form.json';
import type foundation from '../../../../resources/foundation.json';
import type navigation from '../../../../resources/navigation.json';
import type news from '../../../../resources/news.json';
import type posts from '../../../../resources/posts.json';
import type publishing from '../../../../resources/publishing.json';
import type search from '../../../../resources/search.json';
import type signin from '../../../../resources/signin.json';
import type ui from '../../../../resources/ui.json';
import type user from '../../../../resources/user.json';
import type widgetSettings from '../../../../resources/widget-settings.json';
import type widgets from '../../../../resources/widgets.json';

export type TextKey =
  | keyof typeof chat
  | keyof typeof content
  | keyof typeof editorFields
  | keyof typeof editorForm
  | keyof typeof foundation
  | keyof typeof navigation
  | keyof typeof news
  | keyof typeof posts
  | keyof typeof publishing
  | keyof typeof search
  | keyof typeof signin
  | keyof typeof ui
  | keyof typeof user
  | keyof typeof widgetSettings
  | keyof typeof widgets;

/** A text key, or a template such as `feed.type.${type}` that at least one key matches. Refuses a plain `string`. */
export type KnownTextKey<Key extends string> = Key extends TextKey
  ? Key
  : string extends Key
    ? TextKey
    : Extract<TextKey, Key> extends never
      ? TextKey
      : Key;
