// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { getCommentHTML } from './commentText';

test('a comment keeps only the classes of mentions and links', () => {
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  expect(getCommentHTML('<p class="page overlay"><a class="dialog user-mention">Ada</a></p>')).toBe(
    '<p><a class="user-mention">Ada</a></p>',
  );
});
