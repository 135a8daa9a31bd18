// @vitest-environment jsdom
// @vitest-environment-options {"url": "https://app.kvor.example/content/page/1"}
import { beforeEach, expect, test, vi } from 'vitest';
import {
  getEmbedModeLink,
  isLocalAnchorLink,
  parseInternalLink,
  sanitizeLinkElAttributes,
  sanitizeURL,
} from './links';

/**
 * The capitals and the final slash make `tryMakingRelativeLink` normalise this base before it can
 * match a link.
 */
const session = { isPrivilegedArea: () => false, getWebURL: () => 'https://KVOR.example/' };
// Each test gets its own copy, since one of them replaces `isPrivilegedArea`, which would
// otherwise stay changed for the tests after it.
beforeEach(() => void Object.assign(we, { authMgr: { ...session } }));

// The check runs on a decoded copy without white space and control or format characters, so
// `java&Tab;script&colon;alert(1)` is tested as `javascript:alert(1)`. The last three values
// return before it.
test.each([
  'javascript:alert(1)',
  ' JavaScript:alert(1)',
  'java\nscript:alert(1)',
  'java\tscript:alert(1)',
  '\u0001javascript:alert(1)',
  'javascript\u200b:alert(1)',
  'javascript&#58;alert(1)',
  'java&Tab;script&colon;alert(1)',
  'vbscript:msgbox(1)',
  'data:text/html,<script>alert(1)</script>',
  'DATA:image/svg+xml;base64,PHN2Zz4=',
  '',
  null,
  undefined,
])('refuses the URL %j', address => {
  expect(sanitizeURL(address)).toBeUndefined();
});

// The scheme must stand at the start and end in a colon, so neither `next=javascript:x` nor
// `javascript/manual.html` matches. Existing escapes such as `%20` must not be encoded twice.
test.each([
  '/content/page/7?a=1&b=2#Part',
  'content/page/7',
  '#part',
  '?tab=2',
  'https://example.org/a?next=javascript:x',
  '//example.org/a',
  'mailto:ada@example.org?subject=Hi%20there',
  'tel:+49301234',
  'ixaemployeeapp://content/page/7',
  'trovane-kvor://content/page/7',
  'javascript/manual.html',
])('does not change the URL %j', address => {
  expect(sanitizeURL(address)).toBe(address);
});

// Each quote becomes `%22`, so `onclick=` stays inside the value of `href`.
test('a URL cannot close its attribute', () => {
  const link = document.createElement('div');
  link.innerHTML = `<a href="${sanitizeURL('/a" onclick="alert(1)')}">x</a>`;
  expect(link.firstElementChild?.getAttributeNames()).toEqual(['href']);
});

test('removes script URLs and handlers from a link', () => {
  const link = document.createElement('a');
  link.setAttribute('href', 'java\nscript:alert(1)');
  link.setAttribute('onclick', 'alert(1)');
  link.setAttribute('target', '_blank');
  sanitizeLinkElAttributes(link);
  expect(link.outerHTML).toBe('<a target="_blank" rel="noopener noreferrer"></a>');
});

// Only the part before `?` or `#` is put in lower case, hence `Ref=X`. For
// `kvor.example.evil.example`, the rest after the tenant's URL starts with a dot, so the address
// stays absolute and gives null. URL parsing drops the tab in `/\t/example.org/a`, which leaves
// `//example.org/a`, another host.
test.each([
  ['https://kvor.example/Content/News/Article/5?Ref=X', '/content/news/article/5?Ref=X'],
  ['https://app.kvor.example/Content/Page/7#Opening-Hours', '/content/page/7#Opening-Hours'],
  ['https://kvor.example', '/'],
  ['https://kvor.example.evil.example/content/page/7', null],
  ['ixaemployeeapp://content/page/7', '/content/page/7'],
  ['/openlink/content/news/article/1', '/content/news/article/1'],
  ['/admin/plugin', null],
  ['//example.org/a', null],
  ['/\\example.org/a', null],
  ['/\t/example.org/a', null],
  ['/content/external/7', null],
  ['https://app.kvor.example/media/raw/upload/v1/files/Plan.pdf', null],
  ['https://example.org/', null],
  ['', null],
])('%s is the app path %s', (address, path) => {
  expect(parseInternalLink(null, address)).toBe(path);
});

// The class only excuses a missing slash at the start; the comparison of origins still follows.
test('the class "internal-link" does not make a link to another site internal', () => {
  const link = document.createElement('a');
  link.className = 'internal-link';
  expect(['https://example.org/a', 'content/page/7'].map(path => parseInternalLink(link, path))).toEqual([
    null,
    'content/page/7',
  ]);
});

test('app and administration only handle their own paths, unless forced', () => {
  expect(parseInternalLink(null, '/admin/plugin', true)).toBe('/admin/plugin');
  // `force` skips the comparison of areas, but the check for `/external/` comes after it and still
  // applies.
  expect(parseInternalLink(null, '/admin/external/7', true)).toBeNull();
  we.authMgr.isPrivilegedArea = () => true;
  expect(parseInternalLink(null, '/admin/plugin')).toBe('/admin/plugin');
  expect(parseInternalLink(null, '/content/page/7')).toBeNull();
  expect(parseInternalLink(null, '/content/page/7', true)).toBe('/content/page/7');
});

test('recognises links to an anchor on the current page', () => {
  // The page is `/content/page/1`, as set at the top of the file. The last address names it but
  // has no hash, so it is an ordinary link.
  const cases = ['#a', 'https://app.kvor.example/content/page/1#a', '/content/page/2#a', '/content/page/1'];
  expect(cases.map(address => isLocalAnchorLink(address))).toEqual([true, true, false, false]);
  expect(isLocalAnchorLink('/content/page/1#a')).toBe(true);
  expect(isLocalAnchorLink('/content/page/2#a', '/content/page/2')).toBe(true);
});

test('links are not changed outside an embedding host', () => {
  expect(getEmbedModeLink('https://a.example/x', 'sharepoint')).toBe('https://a.example/x');
});

test('a link cannot stop the start with an embed mode that is no class name', async () => {
  const start = location.href;
  history.replaceState(null, '', '/?embedMode=a%20b');
  // Without the reset, the import would return the module already evaluated with the earlier
  // address.
  vi.resetModules();
  expect((await import('./environment')).environment.embedMode).toBe('');
  history.replaceState(null, '', start);
});
