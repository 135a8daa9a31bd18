// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { authMgr } from '~/foundation/server/session/authMgr';
import { openEditor } from './openEditor';

// Runs `openEditor` with `we.mobile` set and a fake global `NavigationMgr`, so that the route and
// its parameters can be checked without showing an editor. The mocked `hasRight` is false at first
// and true for the last call, which decides about the link to the full editor.
test('the editor opens as a page on phones, with a link to the full editor for administrators only', () => {
  const goTo = vi.fn();
  Object.assign(we, { mobile: true });
  Object.assign(globalThis, { NavigationMgr: { goTo } });
  const hasRight = vi.spyOn(authMgr, 'hasRight').mockReturnValue(false);
  const track = vi.spyOn(ActivityTracker, 'trackActivity').mockReturnValue();

  // Tab does not activate a button, so the call ends before it navigates.
  openEditor('post', 'channel', 'post', '/admin', new KeyboardEvent('keydown', { key: 'Tab' }), 'a');
  expect(goTo).not.toHaveBeenCalled();

  const click = new MouseEvent('click', { cancelable: true });
  openEditor('post', 'channel', 'post', '/admin', click, 'a');
  expect(click.defaultPrevented).toBe(true);
  // The matcher ignores undefined properties, so the withheld `fullEditorLink` need not be listed.
  expect(goTo).toHaveBeenCalledWith('/editor', { contentType: 'post', channelID: 'channel', postID: 'a' });
  const start = { action: 'start', type: 'navigation' };
  expect(track).toHaveBeenLastCalledWith('edit article (client)', {
    ...start,
    article: 'a',
    channel: 'channel',
  });

  hasRight.mockReturnValue(true);
  // Without an event there is nothing to check or cancel, as with a call from code.
  openEditor('page', 'i', 'page', '/admin');
  expect(goTo).toHaveBeenLastCalledWith('/editor', {
    contentType: 'page',
    installationID: 'i',
    fullEditorLink: '/admin',
  });
  expect(track).toHaveBeenLastCalledWith('edit page (client)', { ...start, page: 'i' });
});
