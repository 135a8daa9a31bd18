// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import { renderPart } from './renderParts';

test.each(['text/plain', 'text/html'])('a %s message cannot hold a content block', mimeType => {
  setUpApp();
  extendSanitizationRules({ elements: ['embedded-block'], attributes: ['url'] });
  const body = '<embedded-block url="https://a.example/">Hello</embedded-block>';
  const element = renderPart([{ mimeType, body }], 0, 100)!;
  expect(element.querySelector('embedded-block')).toBeNull();
  expect(element.textContent).toContain('Hello');
});
