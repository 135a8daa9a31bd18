// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { getContentsBySlug } from './contents';

test.each([
  ['R&D: 1 < 2', 'R&D: 1 < 2'],
  ['<b>Bold</b><img src=x onerror=alert(1)>', 'Bold'],
  ['&lt;img src=x&gt;', '&lt;img src=x&gt;'],
  ['<script>alert(1)</script>', null],
])('with value sanitisation the title %j is shown as %j', (title, shown) => {
  setUpApp({ flags: [FeatureFlag.EDITOR_VALUE_SANITIZATION] });
  expect(getContentsBySlug('title', { en_US: { title } })).toEqual({ en_US: shown });
});
