// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { Outbox } from './Outbox';

beforeEach(() => void setUpApp());

test('if two tabs send at the same time, the end of one does not delete what the other could not send', async () => {
  const returned: string[] = [];
  const openTab = () =>
    new Outbox<{ text: string }, string>({
      storageKey: 'outbox',
      toStored: ({ text }) => ({ text }),
      putBack: (_id, { text }) => void returned.push(text),
    });
  let finishFirst = (_result: string) => {};
  let failSecond = (_error: Error) => {};
  const first = openTab().send('a', { text: 'One' }, () => new Promise(resolve => (finishFirst = resolve)));
  const second = openTab().send(
    'a',
    { text: 'Two' },
    () => new Promise((_, reject) => (failSecond = reject)),
  );
  finishFirst('sent');
  await first;
  failSecond(new Error('Not sent'));
  await expect(second).rejects.toThrow();
  expect(returned).toEqual(['Two']);
});
