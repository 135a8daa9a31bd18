// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import { getCommentHTML } from './commentText';

test('a comment keeps only the classes of mentions and links', () => {
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  expect(getCommentHTML('<p class="page overlay"><a class="dialog user-mention">Ada</a></p>')).toBe(
    '<p><a class="user-mention">Ada</a></p>',
  );
});

test('of all content blocks a comment keeps only mentions', () => {
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  extendSanitizationRules({ elements: ['mention-block', 'embedded-block'] });
  const mention = '<mention-block>@Ada</mention-block>';
  expect(getCommentHTML(`<embedded-block>Hi ${mention}</embedded-block>`)).toBe(`Hi ${mention}`);
});
