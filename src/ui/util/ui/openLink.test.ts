// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { openLink } from './openLink';

const open = vi.fn();

// The tests write device flags into the shared `we`, so each one starts again as a desktop
// browser. Clearing `open` makes `calls[0]` the first call of the current case.
beforeEach(() => {
  vi.restoreAllMocks();
  open.mockClear();
  Object.assign(we, { native: false, platform: 'web', mobile: false });
  window.open = open;
});

function click(href: string, options = {}) {
  const link = document.createElement('a');
  link.setAttribute('href', href);
  // Unless the event is cancelable, `preventDefault` has no effect and `isPrevented` would stay
  // false.
  const event = new MouseEvent('click', { cancelable: true });
  // The event is never dispatched, so its target would be null; an own property hides the
  // inherited getter.
  Object.defineProperty(event, 'target', { value: link });
  // The order matters: `openLink` has to run before `defaultPrevented` is read.
  return { goesOn: openLink(options, event), isPrevented: event.defaultPrevented };
}

const followed = { goesOn: true, isPrevented: false };
const taken = { goesOn: false, isPrevented: true };
const iPhoneBrowser = { native: false, platform: 'ios', mobile: true };

// An undefined last value means that no window was opened. In the iPhone's browser, no branch of
// `openWithSystem` applies, so the web view follows the link. The script URL is cancelled without
// being opened.
test.each([
  ['an external page', {}, 'https://example.org/', taken, 'https://example.org/'],
  ['mail on a desktop', {}, 'mailto:a@b.example', taken, '/mail/mail.html#mailto:a@b.example'],
  ["mail in an iPhone's browser", iPhoneBrowser, 'mailto:a@b.example', followed, undefined],
  ["a map in an iPhone's browser", iPhoneBrowser, 'https://maps.apple.com/?q=Berlin', followed, undefined],
  ['script', {}, 'javascript:alert(1)', taken, undefined],
])('%s', (_name, device, href, result, opened) => {
  Object.assign(we, device);
  expect(click(href)).toEqual(result);
  expect(open.mock.calls[0]?.[0]).toBe(opened);
});

test('the iOS app opens the mail composer and the first installed maps app', async () => {
  Object.assign(we, { native: 'ios', platform: 'ios', mobile: true });
  const composeMail = vi.spyOn(NativeBridge, 'composeMail').mockResolvedValue(undefined as never);
  expect(click('mailto:a@b.example?subject=Hi%20C++')).toEqual(taken);
  // Plus signs are escaped before the query is parsed, so `C++` keeps them; a missing body becomes
  // an empty string.
  expect(composeMail).toHaveBeenCalledWith({ to: 'a@b.example', subject: 'Hi C++', body: '' });

  // Refusing the first candidate, `comgooglemaps:`, makes `openMap` go on to the second.
  const canOpenUrl = vi
    .spyOn(NativeBridge, 'canOpenUrl')
    .mockImplementation(async url => url.startsWith('http'));
  const openUrl = vi.spyOn(NativeBridge, 'openUrl').mockResolvedValue(true);
  click('https://maps.apple.com/?q=Berlin');
  await vi.waitFor(() => expect(openUrl).toHaveBeenCalledWith('http://maps.apple.com/?q=Berlin'));
  expect(canOpenUrl.mock.calls[0]).toEqual(['comgooglemaps://?center=Berlin']);
});

test('on Android only URLs of the own media hosts get the media token', async () => {
  Object.assign(we, { platform: 'android', mobile: true });
  const getSecureMediaToken = vi.fn(async () => ({ token: 't', lifetime: 60 }));
  Object.assign(we, { api: { getSecureMediaToken } });
  const path = 'kvor/image/upload/v1234567890/sec_a/plan.pdf';
  // The foreign file gets no token, but as a PDF on Android it still goes to the system branch,
  // which leaves it to the web view here.
  expect(click(`https://foreign.example/${path}`)).toEqual(followed);
  expect(getSecureMediaToken).not.toHaveBeenCalled();
  const ownAddress = `https://secure-media.trovane.example/${path}`;
  expect(click(ownAddress)).toEqual(taken);
  expect(getSecureMediaToken).toHaveBeenCalledOnce();
  // Without an anchor, `openLink` calls itself with the token added. That URL needs no further
  // token and no longer ends in `.pdf`, so it reaches `window.open`.
  expect(openLink({}, ownAddress)).toBe(false);
  await vi.waitFor(() => expect(open.mock.calls[0]?.[0]).toBe(`${ownAddress}?token=t`));

  const getErrorMarkup = ({ type }: { type: string }) => type;
  Object.assign(we, { i18n: { getErrorMarkup } });
  getSecureMediaToken.mockRejectedValue({ type: 'req-abort-bad-connection' });
  click(ownAddress);
  await vi.waitFor(() =>
    expect(document.querySelector('.growl')?.textContent).toContain('req-abort-bad-connection'),
  );
});

test('the navigation can handle a link itself', () => {
  // The hook must return exactly false to take over the link; undefined would let `openLink` go
  // on.
  const beforeNavigation = vi.fn(() => false);
  vi.stubGlobal('NavigationMgr', { beforeNavigation });
  expect(click('https://example.org/')).toEqual(taken);
  expect(open).not.toHaveBeenCalled();
  vi.unstubAllGlobals();
});
