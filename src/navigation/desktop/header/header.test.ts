// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import '~/foundation/server/api';
import type { MenuItem } from '~/foundation/server/records';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { shouldCloseNotificationDropdown } from './shouldCloseNotificationDropdown';

// Exercises two parts of the header: which quick links response is applied, and which click
// targets close the notifications. The first test holds each request open and answers it by hand,
// so the test decides the order of the responses. The second builds a small document for each row
// and passes its paragraph as the click target.
test('reloads the quick links when the menu changes, and ignores an outdated response', async () => {
  const answers: ((ids: string[]) => void)[] = [];
  vi.spyOn(MenuApi.prototype, 'get').mockImplementation(
    () =>
      new Promise(resolve =>
        answers.push(ids => resolve({ data: ids.map(id => ({ id, config: {} }) as MenuItem) } as never)),
      ),
  );
  // Imported only after the spy is installed, so that requests from this module already meet the
  // mock.
  const { QuickLinksManager } = await import('./QuickLinksManager');
  const onChange = vi.fn();
  QuickLinksManager.on('quicklinksChanged', () =>
    onChange(QuickLinksManager.getQuicklinks()?.map(({ id }) => id)),
  );
  const first = QuickLinksManager.fetchQuicklinks();
  authMgr.emit('menuChanged', []);
  // The request caused by "menuChanged" is answered before the older one, so "old" arrives last
  // and has to be dropped.
  answers[1](['new']);
  answers[0](['old']);
  await first;
  expect(onChange.mock.calls).toEqual([[['new']]]);
});

test.each([
  ['<p>', true],
  ['<div class="notification-dropdown"><p>', false],
  ['<div class="notification-dropdown"><a class="notification-center-entry"><p>', true],
  [
    '<div class="notification-dropdown"><a class="notification-center-entry"><p class="switch tooltip-trigger">',
    false,
  ],
  ['<p class="tooltip-trigger">', false],
])('a click on %s closes the notifications: %s', (html, closes) => {
  // The parser closes the open tags itself, so the paragraph ends up inside the elements before
  // it.
  document.body.innerHTML = html;
  expect(shouldCloseNotificationDropdown({ target: document.querySelector('p') })).toBe(closes);
});
