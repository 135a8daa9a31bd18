// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { getContentsBySlug } from './contents';

// Reads one string as a title and as rich text, and expects only the second to lose its onclick
// handler.
test('sanitises rich text, but not titles', () => {
  // Without this flag, rich text would be returned unchanged too.
  setUpApp({ flags: [FeatureFlag.EDITOR_VALUE_SANITIZATION] });
  const text = 'R&amp;D <b onclick="alert(1)">day</b>';
  const contents = { en_US: { title: text, content: text } };
  expect(getContentsBySlug('title', contents)).toEqual({ en_US: text });
  expect(getContentsBySlug('content', contents, true)).toEqual({ en_US: 'R&amp;D <b>day</b>' });
});
