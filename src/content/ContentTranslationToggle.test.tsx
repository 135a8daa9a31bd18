// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { mount } from '~/foundation/state/dom/mount';
import { ContentTranslationToggle } from './ContentTranslationToggle';

/**
 * Mounts the toggle with a stubbed `we` and follows a click to its end: a reply that reaches
 * `onRefresh`, or a rejection that ends in a growl. The growls are collected in this array.
 */
const growls = vi.hoisted(() => [] as unknown[]);
// `vi.mock` is moved above the imports, and `vi.hoisted` moves the array with it, so it exists
// whenever the class is constructed.
vi.mock('~/ui/widgets/growl/Growl', () => ({
  Growl: class {
    constructor(message: unknown) {
      growls.push(message);
    }
  },
}));

const call = vi.fn();
const link = (name: string) => ({ [name]: { href: `https://backend.example/api/${name}` } });
const page = { contents: { en_US: { content: 'Hello' } }, links: link('translate') };

beforeEach(() => {
  call.mockReset();
  document.body.innerHTML = '<main></main>';
  // The stub returns the part of the key after the first dot:
  // `ContentTranslationToggle.show-original` becomes `show-original`, which the tests look for.
  Object.assign(we, { api: { call }, i18n: { get: (key: string) => key.split('.')[1] } });
});

function show(data: object) {
  const onRefresh = vi.fn();
  const main = document.querySelector('main') as HTMLElement;
  mount(main, <ContentTranslationToggle data={data} onRefresh={onRefresh} />);
  return { onRefresh, button: main.querySelector('button') };
}

test('marks translated contents, and offers to show the original', async () => {
  const german = { ...page.contents, de_DE: { content: 'Hallo' } };
  call.mockReturnValue(
    new Deferred<object>().resolve({ contents: german, links: link('original') }).promise(),
  );
  const { onRefresh, button } = show(page);
  expect(button?.textContent).toContain('translate');
  button?.click();
  await vi.waitFor(() => expect(onRefresh).toHaveBeenCalled());
  // `en_US` was in the record before the click and stays unmarked; `de_DE` came with the reply.
  const [translated] = onRefresh.mock.lastCall as [object];
  expect(translated).toMatchObject({
    contents: { en_US: { content: 'Hello' }, de_DE: { content: 'Hallo', translated: true } },
  });
  // The reply's `original` link turns the button around.
  expect(show(translated).button?.textContent).toContain('show-original');
  expect(show({ contents: {} }).button).toBeNull();
});

test('can be used again after a failure', async () => {
  call.mockReturnValue(new Deferred().reject({ type: 'NotFoundException' }).promise());
  const { onRefresh, button } = show(page);
  button?.click();
  await vi.waitFor(() => expect(growls).toEqual([{ type: 'NotFoundException' }]));
  // A click while the request runs is dropped, so the second one has to wait for this.
  await vi.waitFor(() => expect(button?.getAttribute('aria-busy')).toBe('false'));
  button?.click();
  expect(call).toHaveBeenCalledTimes(2);
  expect(onRefresh).not.toHaveBeenCalled();
});
