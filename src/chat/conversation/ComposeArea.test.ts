// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { ComposeArea } from './ComposeArea';

test.each([
  ['Hello', 'Hello\nNext', 'Next'],
  ['Meet at 1', 'Meet at 12:30', 'Meet at 12:30'],
])('removes "%s" after it has arrived, unless it was corrected', (sent, text, rest) => {
  setUpApp();
  const area = new ComposeArea(
    () => {},
    () => {},
  );
  area.setDraft({ text });
  area.drop({ text: sent });
  expect(area.draft.text).toBe(rest);
});
