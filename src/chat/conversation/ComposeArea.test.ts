// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { ComposeArea } from './ComposeArea';

test.each([
  ['Hello', '', '\nNext', 'Next'],
  ['Hello', 'Next', '', 'Next'],
  ['Hello ', '', 'Next', 'Next'],
  ['Meet at 1', '', '2:30', 'Meet at 12:30'],
])('removes "%s" after it has arrived, unless it was corrected', (sent, meanwhile, later, rest) => {
  setUpApp();
  const area = new ComposeArea(
    () => {},
    () => {},
  );
  area.setWritable(true);
  area.setDraft({ text: sent });
  area.widget.querySelector<HTMLElement>('.send')?.click();
  area.setDraft({ text: sent + meanwhile });
  area.cancelSending({ text: sent });
  area.setDraft({ text: sent + meanwhile + later });
  area.drop({ text: sent });
  expect(area.draft.text).toBe(rest);
});

test('keeps a corrected message if another conversation has been shown before', () => {
  setUpApp();
  const area = new ComposeArea(
    () => {},
    () => {},
  );
  area.setWritable(true);
  area.setDraft({ text: 'Hello' });
  area.widget.querySelector<HTMLElement>('.send')?.click();
  area.setDraft({ text: 'HelloNext' });
  area.cancelSending({ text: 'Hello' });
  area.showDraft({ text: 'Meet at 12:30' });
  area.drop({ text: 'Meet at 1' });
  expect(area.draft.text).toBe('Meet at 12:30');
});
