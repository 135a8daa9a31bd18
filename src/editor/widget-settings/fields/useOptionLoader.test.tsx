// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { render, setUpApp } from '~/testing';
import type { LoadOptions } from '~/ui/widgets/select/usePagedOptions';
import { type LabeledOption, loadNewsPageOptions, widgetMenuApi } from '../common/optionLoaders';
import { useOptionLoader } from './useOptionLoader';

/**
 * Runs the hook in a component that renders nothing and hands its loader out through this
 * variable, so that the test can call it directly.
 */
let load: LoadOptions<LabeledOption> | undefined;
const Select = () => {
  load = useOptionLoader(loadNewsPageOptions);
  return null;
};

test('loads more pages if the filter leaves too few results, without duplicates', async () => {
  setUpApp();
  // Ids 0 to 9 do not match; from 10 to 59 the even ids match and the odd ones do not. "Implant
  // news" also contains "plant n", but not at the start of a word, so it has to be filtered out.
  const titles = [
    ...Array(10).fill('Implant news'),
    ...Array(25).fill(['Our Plant News', 'Implant news']).flat(),
  ];
  const pages = titles.map((title, id) => ({
    id: String(id),
    config: { localization: { en_US: { title } } },
  }));
  const request = vi.spyOn(widgetMenuApi, 'getNewsPages').mockImplementation(async (_query, params) => {
    const offset = Number(params?.offset);
    return { data: pages.slice(offset, offset + 10), total: pages.length, offset } as never;
  });
  render(<Select />);

  const first = await load!('plant n', []);
  const second = await load!('plant n', first.options);
  const ids = [...first.options, ...second.options].map(option => (option as LabeledOption).value);
  expect(ids).toEqual(Array.from({ length: 20 }, (_, index) => String(10 + index * 2)));
  // The five requests yield 0, 5, 5, 5 and 5 matches, which gives the 20 ids above. The second
  // call continues at the server's offset, not at the number of loaded options. Ids 50 to 59
  // remain unread, hence hasMore.
  expect(request.mock.calls.map(([, params]) => params?.offset)).toEqual([0, 10, 20, 30, 40]);
  expect(second.hasMore).toBe(true);
});
