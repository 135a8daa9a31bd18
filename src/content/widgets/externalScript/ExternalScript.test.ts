// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { renderContent, widgetMarkup } from '../../testContent';

// Each row gives a stored source, the state of the flag, the expected address and, optionally,
// whether it is a content page. The stored markup has to appear in every row, even when no script
// is added.
test.each([
  ['https://a.example/x.js', true, 'https://a.example/x.js?v='],
  ['https://a.example/x.js', true, undefined, false],
  ['/x.js?a=1', true, '/x.js?a=1&v='],
  ['https://a.example/x.js', false, undefined],
  ['http://a.example/x.js', true, undefined],
  ['data:text/javascript,1', true, undefined],
  ['', true, undefined],
])('loads from "%s" (flag: %s) the script %s', async (source, hasFlag, expected, isContentPage = true) => {
  setUpApp({ flags: hasFlag ? [FeatureFlag.PREVIEW_EXTERNAL_SCRIPT_WIDGET] : [] });
  const root = await renderContent(
    widgetMarkup('ExternalScript', { 'conf-script-src': source }, '<p>Hi</p>'),
    { isContentPage },
  );
  expect(root.querySelector('.external-script-widget > p')?.textContent).toBe('Hi');
  // Cuts the trailing time stamp, which differs per run. Without a script element the chain yields
  // undefined.
  expect(root.querySelector('script')?.getAttribute('src')?.replace(/\d+$/, '')).toBe(expected);
});
