// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { ComposeArea } from './ComposeArea';

/** A field in which the message could not be sent, and `meanwhile` was typed behind it. */
function failToSend(text: string, meanwhile: string) {
  setUpApp();
  const area = new ComposeArea(
    () => {},
    () => {},
  );
  area.setWritable(true);
  area.setDraft({ text });
  area.widget.querySelector<HTMLElement>('.send')?.click();
  // The field still begins with the sent text, so `cancelSending` takes only `meanwhile` for the
  // next message.
  area.setDraft({ text: text + meanwhile });
  area.cancelSending({ text });
  return area;
}

// Behind 'Meet at 1', the later '2:30' continues the last word and counts as a correction, so
// nothing is removed. 'Next' directly behind 'Hello' was typed during the send, so 'Hello' goes.
test.each([
  ['Hello', '', '\nNext', 'Next'],
  ['Hello', 'Next', '', 'Next'],
  ['Hello ', '', 'Next', 'Next'],
  ['Meet at 1', '', '2:30', 'Meet at 12:30'],
])('removes "%s" after it has arrived, unless it was corrected', (sent, meanwhile, later, rest) => {
  const area = failToSend(sent, meanwhile);
  area.setDraft({ text: sent + meanwhile + later });
  area.drop({ text: sent });
  expect(area.draft.text).toBe(rest);
});

test('keeps a corrected message if another conversation has been shown before', () => {
  const area = failToSend('Hello', 'Next');
  // `showDraft` forgets that 'Next' was begun behind 'Hello', so '2:30' counts as a correction
  // here too.
  area.showDraft({ text: 'Meet at 12:30' });
  area.drop({ text: 'Meet at 1' });
  expect(area.draft.text).toBe('Meet at 12:30');
});
