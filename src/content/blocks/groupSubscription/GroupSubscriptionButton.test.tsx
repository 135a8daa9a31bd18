// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import '~/foundation/server/api';
import { render, setUpApp } from '~/testing';
import { GroupSubscriptionButton } from './GroupSubscriptionButton';

test.each([
  ['stays at the button', false],
  ['is not taken from a field in which the user types meanwhile', true],
])('the focus %s', async (_, isTyping) => {
  setUpApp();
  // The request stays open until the test resolves it, which leaves time to move the focus while
  // the button is busy.
  const request = new Deferred<unknown>();
  vi.spyOn(we.api, 'addGroupUsers').mockReturnValue(request.promise() as never);
  vi.spyOn(we.api, 'discover').mockReturnValue(new Deferred().resolve().promise() as never);
  vi.spyOn(we.authMgr, 'refreshMenu').mockReturnValue(undefined as never);
  // This static field outlives a test case, so a selector left by the first would distort the
  // second.
  Accessibility.focusElementSelector = '';
  const field = document.body.appendChild(document.createElement('input'));
  const button = render(<GroupSubscriptionButton groupId="g" />).querySelector('button')!;
  button.focus();
  button.click();
  if (isTyping) field.focus();
  request.resolve({});
  // The selector is set before the pages are refreshed, so once this call has happened its value
  // is final.
  await vi.waitFor(() => expect(NavigationMgr.refreshAllPages).toHaveBeenCalled());
  // The selector is set if the focused element is the button or contains it, as the body does; the
  // input field does neither.
  expect(!!Accessibility.focusElementSelector).toBe(!isTyping);
});
