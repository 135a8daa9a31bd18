// @vitest-environment jsdom
import type { Editor } from 'hugerte';
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { EditorContentType } from '../../../EditorContentType';
import { getWidgetMenuEntries } from './widgetMenuEntries';

const { ArticlePost, StaticPage, UpdatePost } = EditorContentType;
const { CONTENT_WIDGETS_BASIC_SET: BASIC, INTRANET_CONTENT_WIDGETS: INTRANET } = FeatureFlag;
const { DYNAMIC_PAGE_WIDGETS, JOYFUL_ANIMATIONS, NAVIGATION_WIDGET, PERSONALIZED_PLACEHOLDERS } = FeatureFlag;
/**
 * The entries that both static page cases with the basic set share, in menu order.
 */
const basic = 'static-content news-stage news-feed link-list link-tiles';

// Each row gives the content mode, the enabled flags and the expected entries. The same flag can
// count in one mode only: navigation is offered on the static page but not in the article post.
test.each<[EditorContentType, FeatureFlag[], string]>([
  [StaticPage, [BASIC, JOYFUL_ANIMATIONS, PERSONALIZED_PLACEHOLDERS], basic],
  [StaticPage, [BASIC, NAVIGATION_WIDGET], `${basic} navigation`],
  [ArticlePost, [INTRANET, JOYFUL_ANIMATIONS, FeatureFlag.EMBEDDED_PAGE_WIDGET], 'animation'],
  [
    ArticlePost,
    [INTRANET, DYNAMIC_PAGE_WIDGETS, NAVIGATION_WIDGET],
    'static-content infobox accordion button file-list user-profile',
  ],
  [UpdatePost, [INTRANET, DYNAMIC_PAGE_WIDGETS], ''],
])('%s with %j offers "%s"', (contentMode, flags, expected) => {
  setUpApp({ flags });
  // Provides just the field options behind the editor, whichever option name is asked for.
  const editor = { options: { get: () => ({ options: { contentMode } }) } } as unknown as Editor;
  const entries = getWidgetMenuEntries(() => {}, editor);
  // Entries without a type are compared by label. Joining them checks the order as well, and an
  // empty menu gives an empty string.
  expect(entries.map(({ type, label }) => type ?? label).join(' ')).toBe(expected);
});
