// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { uploadInChunks } from './uploadInChunks';

const send = vi.fn<typeof fetch>();
const answer = (status: number) => new Response(null, { status });
let isOnline = true;

beforeEach(() => {
  vi.useFakeTimers();
  // `mockReset` returns the mock itself. It also drops answers queued with the `Once` methods, so
  // that none leaks into the next test.
  vi.stubGlobal('fetch', send.mockReset());
  // The getter reads the variable at each access, so a test can go offline just by setting
  // `isOnline`.
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline);
  isOnline = true;
});
afterEach(() => void vi.useRealTimers());

const file = new Blob(['123456789']);
/** The current result of the upload: "done", the error's message, or undefined. */
const start = (size: number, onProgress?: () => void) => {
  // Returned before the upload settles, so that a test can look at the state between two timer
  // steps. Both outcomes are handled, so a failure causes no unhandled rejection.
  const upload = { result: undefined as string | undefined };
  uploadInChunks(file.slice(0, size), 'https://videos.example/', {
    pieceSize: 4,
    maxAttempts: 8,
    onProgress,
  }).then(
    () => (upload.result = 'done'),
    (error: Error) => (upload.result = error.message),
  );
  return upload;
};

test('uploads a file in numbered chunks, one after the other', async () => {
  send.mockImplementation(async () => answer(201));
  const onProgress = vi.fn();
  const upload = start(9, onProgress);
  await vi.runAllTimersAsync();
  expect(upload.result).toBe('done');
  const pieces = send.mock.calls.map(([, request = {}]) => {
    const headers = new Headers(request.headers);
    const place = ['Mi24-Upload-Current-Chunk', 'Mi24-Upload-Total-Chunks'].map(name => headers.get(name));
    return [...place, (request.body as Blob).size];
  });
  expect(pieces).toEqual([
    ['1', '3', 4],
    ['2', '3', 4],
    ['3', '3', 1],
  ]);
  // `loaded` is the end of the chunk within the file, not the chunk's size: 4, 8, then 9 for the
  // last single byte.
  expect(onProgress.mock.calls).toEqual([4, 8, 9].map(loaded => [{ total: 9, loaded }]));
});

test('tries a chunk eight times within 12.7 s, but gives up at once if it is refused', async () => {
  send.mockImplementation(async () => answer(503));
  // The queued answers come before the general 503: the first chunk fails seven times and succeeds
  // at the eighth attempt. The waits between are 100, 200, 400 and so on up to 6400 ms, together
  // 12,700 ms.
  for (let i = 0; i < 7; i++) send.mockResolvedValueOnce(answer(503));
  send.mockResolvedValueOnce(answer(200));
  const upload = start(8);
  await vi.advanceTimersByTimeAsync(12_699);
  expect(send).toHaveBeenCalledTimes(7);
  await vi.advanceTimersByTimeAsync(1);
  // The eighth attempt succeeds and the second chunk starts at once, hence two more calls. That
  // chunk then uses up eight attempts of its own, which makes 8 + 8 = 16.
  expect(send).toHaveBeenCalledTimes(9);
  await vi.runAllTimersAsync();
  expect(send).toHaveBeenCalledTimes(16);
  expect(upload.result).toBe('Upload failed');

  send.mockResolvedValueOnce(answer(413));
  const refused = start(4);
  await vi.runAllTimersAsync();
  expect(refused.result).toBe('Failed to upload video with status 413');
});

test('reports the last network error', async () => {
  send.mockImplementation(async () => answer(503));
  // The 503 responses that follow do not replace the stored error, so the second rejection is the
  // one reported.
  send.mockRejectedValueOnce(new TypeError('first')).mockRejectedValueOnce(new TypeError('second'));
  const upload = start(4);
  await vi.runAllTimersAsync();
  expect(upload.result).toBe('second');
});

test('waits up to two minutes while offline, and continues as soon as the network is back', async () => {
  send.mockRejectedValue(new TypeError('Failed to fetch'));
  isOnline = false;
  const lost = start(4);
  const saved = start(4);
  await vi.advanceTimersByTimeAsync(30_000);
  // One attempt for each of the two uploads: while offline, no timer starts another.
  expect(send).toHaveBeenCalledTimes(2);
  send.mockImplementation(async () => answer(200));
  dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(0);
  expect([lost.result, saved.result]).toEqual(['done', 'done']);

  // `isOnline` is still false here, so this upload waits for the event until the limit is reached.
  send.mockRejectedValue(new TypeError('Failed to fetch'));
  const given = start(4);
  await vi.advanceTimersByTimeAsync(120_000);
  expect(given.result).toBe('Upload failed - network is offline');
});

test('an aborted upload never settles', async () => {
  send.mockRejectedValue(new DOMException('gone', 'AbortError'));
  const upload = start(4);
  await vi.runAllTimersAsync();
  expect(send).toHaveBeenCalledOnce();
  // Neither a result nor an error: whatever awaits the upload simply does not continue.
  expect(upload.result).toBeUndefined();
});
