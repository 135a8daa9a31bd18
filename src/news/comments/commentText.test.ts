// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import { getCommentHTML, getEditableText, getSentText } from './commentText';

// With the flag set, `getCommentHTML` takes its rich-text branch. Of the three class names in the
// input, "page", "overlay" and "dialog" are dropped, while "user-mention" stays.
test('a comment only keeps the classes of mentions and links', () => {
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  expect(getCommentHTML('<p class="page overlay"><a class="dialog user-mention">Ada</a></p>')).toBe(
    '<p><a class="user-mention">Ada</a></p>',
  );
});

test('a comment only keeps mentions, no other content blocks', () => {
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  // Permits both elements in general, so the result shows that comments are stricter: the embedded
  // block is unwrapped, but its text and the mention inside survive.
  extendSanitizationRules({ elements: ['mention-block', 'embedded-block'] });
  const mention = '<mention-block>@Ada</mention-block>';
  expect(getCommentHTML(`<embedded-block>Hi ${mention}</embedded-block>`)).toBe(`Hi ${mention}`);
});

// The third column is the stored text, or undefined if it equals the typed one. A typed "&amp;"
// has to be stored as "&amp;amp;", or else it would come back as a plain "&" when edited.
test.each([
  [
    'Is ?port=HB&region=north or <Terminal 2> right if a<b holds',
    'Is ?port=HB&amp;region=north or &lt;Terminal 2&gt; right if a&lt;b holds',
    undefined,
  ],
  ['&amp; means and, <b> bold', '&amp;amp; means and, &lt;b&gt; bold', '&amp;amp; means and, &lt;b&gt; bold'],
  [
    'https://tides.example/?port=HB&region=north',
    '<a class="clickable link-external" href="https://tides.example/?port=HB&amp;region=north" target="_blank" rel="noopener noreferrer">https://tides.example/?port=HB&amp;region=north</a>',
    undefined,
  ],
])('the plain comment %s is shown and edited as it was typed', (typed, html, encoded) => {
  setUpApp();
  const stored = getSentText(typed);
  expect(stored).toBe(encoded ?? typed);
  expect(getCommentHTML(stored)).toBe(html);
  expect(getEditableText(stored)).toBe(typed);
});

test('text that was not changed is sent as it was stored', () => {
  setUpApp();
  // The stored entity reads "Café" in the edit field, which equals the text passed in, so the
  // stored spelling is returned.
  expect(getSentText('Caf\u00e9', 'Caf&eacute;')).toBe('Caf&eacute;');
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  expect(getSentText('<p>R&amp;D</p>')).toBe('<p>R&amp;D</p>');
  expect(getEditableText('Gate 4\nat 6')).toBe('Gate 4<br>at 6');
  // The edit field shows the stored line break as a `<br>`. Comparing in that form recognizes the
  // text as unchanged and returns the line break.
  expect(getSentText('Gate 4<br>at 6', 'Gate 4\nat 6')).toBe('Gate 4\nat 6');
});
