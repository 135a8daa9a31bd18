// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import uiUtil from '~/ui/util/ui';
import { ExternalSearchBar } from './ExternalSearchBar';

/**
 * Submits the form once per row and records which way the search went: the browser's own
 * submission, `window.open` or `uiUtil.openLink`. If none is taken, the result stays undefined.
 * The placeholder occurs twice in this address because only its first occurrence is to be
 * replaced.
 */
const withPlaceholder = { url: 'https://a.example/TERM/TERM', 'param-placeholder': 'TERM' };

// In the row with `TERM:alert(1)` the term itself completes the scheme, so the address must be
// checked after the term is filled in.
test.each([
  ['desktop', { url: 'https://a.example/' }, 'a', 'submits to https://a.example/'],
  ['desktop', { url: ' java\tscript:alert(1)' }, 'a', 'submits to about:blank'],
  ['desktop', {}, '  ', undefined],
  ['desktop', withPlaceholder, ' a & b ', 'https://a.example/a%20%26%20b/TERM'],
  ['desktop', { ...withPlaceholder, url: 'TERM:alert(1)' }, 'javascript', undefined],
  ['iosApp', { url: 'https://a.example/' }, 'a', 'https://a.example/?q=a'],
  ['iosApp', { url: 'https://a.example/?x=1', 'param-name': 's' }, 'a', 'https://a.example/?x=1&s=a'],
] as const)('searches on a %s with %j for "%s": %s', (device, config, term, expected) => {
  setUpApp({ device });
  let result: unknown;
  vi.spyOn(window, 'open').mockImplementation(url => {
    result = url;
    return null;
  });
  vi.spyOn(uiUtil, 'openLink').mockImplementation((_options, url) => {
    result = url;
    return false;
  });
  const form = new ExternalSearchBar({ ...config }).getWidget().querySelector('form')!;
  form.querySelector('input')!.value = term;
  // `dispatchEvent` returns false once a listener has called `preventDefault`, so this text
  // appears only when the widget leaves the submission to the browser.
  if (form.dispatchEvent(new Event('submit', { cancelable: true }))) result = `submits to ${form.action}`;
  expect(result).toBe(expected);
});
