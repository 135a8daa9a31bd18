// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { MicroFrontendRegistry } from '~/navigation/routes/MicroFrontendRegistry';
import { render, setUpApp } from '~/testing';
import { MicroFrontendChatView } from './MicroFrontendChatView';

/**
 * Tests how the chat view survives failures of the application it hosts. The script loader is
 * mocked, so each test decides by a stubbed global function what the "loaded" script has defined.
 * The registry is stubbed to point at that function through the hash of the script's address.
 */
const forgetScript = vi.hoisted(() => vi.fn());
// Vitest moves this call above the imports, so the factory can use only what `vi.hoisted` has
// created before.
vi.mock('~/foundation/state/dom/loadScript', () => ({ loadScript: async () => {}, forgetScript }));

function fail(): never {
  throw new Error('broken');
}

// A thrown error reaches the error boundary from the effect; a rejection gets there by way of
// state that is thrown while rendering.
test.each([
  ['throws', fail],
  ['rejects', async () => fail()],
])('an outside chat that %s can be started again', async (_, failure) => {
  setUpApp();
  vi.stubGlobal('reportError', vi.fn());
  // React logs errors that a boundary has caught.
  vi.spyOn(console, 'error').mockReturnValue();
  const chat = { frontend: 'https://x.example/chat.js#startChat', backend: 'https://x.example' };
  vi.spyOn(MicroFrontendRegistry, 'get').mockReturnValue({ chat });
  const start = vi.fn((container: HTMLElement) => container.append('Hello'));
  // Only the first start fails; the one after the click appends the text.
  start.mockImplementationOnce(failure);
  vi.stubGlobal('startChat', start);

  const root = render(<MicroFrontendChatView name="chat" />);
  await vi.waitFor(() => expect(root.querySelector('button')).toBeTruthy());
  root.querySelector('button')?.click();
  await vi.waitFor(() => expect(root.textContent).toBe('Hello'));
});

test('a running outside chat stays if it rejects changed inputs', async () => {
  // The view listens for unread changes only on a phone, and the test needs such a change to pass
  // new inputs.
  setUpApp({ device: 'phone' });
  const report = vi.fn();
  vi.stubGlobal('reportError', report);
  const chat = { frontend: 'https://x.example/chat.js#startChat', backend: 'https://x.example' };
  vi.spyOn(MicroFrontendRegistry, 'get').mockReturnValue({ chat });
  const start = vi.fn(async (container: HTMLElement) => container.append('Hello'));
  vi.stubGlobal('startChat', start);

  const root = render(<MicroFrontendChatView name="chat" />);
  await vi.waitFor(() => expect(start).toHaveBeenCalledOnce());
  const { unreadManager } = await import('~/navigation/menus/unreadManager');
  // Replaced only after the first call, so that the application is already mounted when it
  // rejects.
  start.mockImplementation(async () => fail());
  vi.spyOn(unreadManager, 'getGlobalUnreadCount').mockReturnValue('1');
  // Makes the view read the unread state again; the changed input leads to the second call of
  // `startChat`.
  unreadManager.emit('hasUnreadsChanged', {});
  await vi.waitFor(() => expect(report).toHaveBeenCalledOnce());
  expect(root.textContent).toContain('Hello');
});

test('a script that has not defined the chat is loaded again', async () => {
  setUpApp();
  // No global has the name `missingChat`, so the load succeeds but the check for the entry
  // function fails.
  const chat = { frontend: 'https://x.example/chat.js#missingChat', backend: 'https://x.example' };
  vi.spyOn(MicroFrontendRegistry, 'get').mockReturnValue({ chat });
  const root = render(<MicroFrontendChatView name="chat" />);
  await vi.waitFor(() => expect(root.querySelector('button')).toBeTruthy());
  expect(forgetScript).toHaveBeenCalledExactlyOnceWith(chat.frontend);
});
