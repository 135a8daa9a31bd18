// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { MicroFrontendRegistry } from '~/navigation/routes/MicroFrontendRegistry';
import { render, setUpApp } from '~/testing';
import { MicroFrontendChatView } from './MicroFrontendChatView';

vi.mock('~/foundation/state/dom/loadScript', () => ({ loadScript: async () => {} }));

test('an outside chat that throws can be started again', async () => {
  setUpApp();
  vi.stubGlobal('reportError', vi.fn());
  vi.spyOn(console, 'error').mockReturnValue();
  const chat = { frontend: 'https://x.example/chat.js#startChat', backend: 'https://x.example' };
  vi.spyOn(MicroFrontendRegistry, 'get').mockReturnValue({ chat });
  const start = vi.fn((container: HTMLElement) => container.append('Hello'));
  start.mockImplementationOnce(() => {
    throw new Error('broken');
  });
  vi.stubGlobal('startChat', start);

  const root = render(<MicroFrontendChatView name="chat" />);
  await vi.waitFor(() => expect(root.querySelector('button')).toBeTruthy());
  root.querySelector('button')?.click();
  await vi.waitFor(() => expect(root.textContent).toBe('Hello'));
});
