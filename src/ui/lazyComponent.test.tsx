// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { render, setUpApp } from '~/testing';
import { lazyComponent } from './lazyComponent';

const Greeting = ({ name }: { name: string }) => `Hello ${name}`;
const Broken = () => {
  throw new Error('broken');
};

// Undoes the spies on `console` and `reportError`, so that other tests see the real functions.
afterEach(() => vi.restoreAllMocks());

// The loaded component is kept in the closure of `lazyComponent`, not in a mounted instance. The
// second render therefore starts as "loaded" and shows its text at once, without polling.
test('shows the placeholder only until the first load', async () => {
  const Lazy = lazyComponent(async () => Greeting, { placeholder: '…' });
  const first = render(<Lazy name="Ada" />);
  expect(first.textContent).toBe('…');
  await expect.poll(() => first.textContent).toBe('Hello Ada');
  expect(render(<Lazy name="Bo" />).textContent).toBe('Hello Bo');
});

// Each way to try again returns the element in which the greeting must appear: a new one for a
// second mount, otherwise the same page.
test.each<[string, (page: HTMLElement, renderAgain: () => HTMLElement) => HTMLElement]>([
  ['the next mount', (_page, renderAgain) => renderAgain()],
  [
    'the retry button',
    page => {
      page.querySelector('button')?.click();
      return page;
    },
  ],
  [
    'reconnecting',
    page => {
      window.dispatchEvent(new Event('online'));
      return page;
    },
  ],
])('keeps the page if a bundle cannot be loaded, and loads it on %s', async (_name, tryAgain) => {
  const { growl } = setUpApp();
  // Only the first call rejects; the next one falls back to the implementation that returns
  // `Greeting`.
  const load = vi.fn(async () => Greeting).mockRejectedValueOnce(new Error('Loading chunk 7 failed.'));
  const Lazy = lazyComponent(load, {
    renderFailure: retry => (
      <button type="button" onClick={retry}>
        Retry
      </button>
    ),
  });
  // The text beside the lazy component shows whether its surroundings survive the failure.
  const renderPage = () => render(['Menu ', <Lazy key="lazy" name="Ada" />]);
  const page = renderPage();
  await expect.poll(() => page.textContent).toBe('Menu Retry');
  expect(growl.mock.calls).toEqual([[{ type: 'req-abort-bad-connection' }]]);

  const retried = tryAgain(page, renderPage);
  await expect.poll(() => retried.textContent).toBe('Menu Hello Ada');
});

// Here the bundle loads, but rendering it throws. The error boundary inside the lazy component
// catches that, so "Menu" stays and the error is reported exactly once. React also logs such
// errors, hence the silenced console.
test('reports a render error, and keeps the elements around it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const report = vi.spyOn(globalThis, 'reportError').mockImplementation(() => undefined);
  const Lazy = lazyComponent(async () => Broken);
  const page = render(['Menu', <Lazy key="lazy" />]);
  await expect.poll(() => report.mock.calls).toEqual([[new Error('broken')]]);
  expect(page.textContent).toBe('Menu');
});
