import { expect, test } from 'vitest';
import { startBackend } from '../testClient';
import { VARIANTS } from './variants';

const { call } = startBackend();

test.each(Object.entries(VARIANTS))(
  'each option of "%s" can be selected, whichever was active before',
  async (subject, choices) => {
    const chosenAfter = async (query: string) => {
      const { body } = await call<string>(`GET /demo?${query}`);
      const row = body.split(`<dt>${subject}</dt>`)[1]!.split('</dd>')[0]!;
      return [...row.matchAll(/aria-current="true">([^<]+)/g)].map(([, name]) => name);
    };
    expect(await chosenAfter('')).toHaveLength(1);
    const entries = Object.entries(choices);
    for (const [name, query] of [...entries, ...[...entries].reverse()])
      expect(await chosenAfter(query)).toEqual([name]);
  },
);
