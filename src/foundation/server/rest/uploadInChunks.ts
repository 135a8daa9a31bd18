/** Uploads a file to an external URL in chunks, and retries while the connection is bad. */
export interface UploadProgress {
  /** In bytes. */
  total: number;
  loaded: number;
}

interface UploadOptions {
  pieceSize: number;
  /** Failed attempts per chunk before the upload fails. */
  maxAttempts: number;
  signal?: AbortSignal;
  onProgress?: (progress: UploadProgress) => void;
}

const firstDelay = 100;
const longestOfflineTime = 120_000;

export async function uploadInChunks(file: Blob, url: string, options: UploadOptions): Promise<void> {
  const { pieceSize, signal, onProgress } = options;
  // The last chunk may be smaller: 9 bytes in pieces of 4 give 3 chunks. An empty file gives 0, so
  // the upload resolves without a request.
  const count = Math.ceil(file.size / pieceSize);
  for (let number = 1; number <= count; number++) {
    const end = Math.min(number * pieceSize, file.size);
    const request: RequestInit = {
      method: 'POST',
      headers: {
        'Mi24-Upload-Total-Chunks': String(count),
        'Mi24-Upload-Current-Chunk': String(number),
        'Content-Type': 'application/octet-stream',
      },
      body: file.slice((number - 1) * pieceSize, end),
      credentials: 'omit',
      signal,
    };
    // Awaited before the next chunk starts, so the chunks arrive in order and progress only counts
    // accepted bytes.
    await sendPiece(url, request, options.maxAttempts);
    onProgress?.({ total: file.size, loaded: end });
  }
}

/** Never settles once the signal is aborted. */
async function sendPiece(url: string, request: RequestInit, maxAttempts: number) {
  // Set only by a rejected `fetch`. Statuses such as 503 leave it alone, so an earlier network
  // error is still reported after them.
  let lastFailure: unknown;
  let delay = firstDelay;
  for (let failures = 0; ; ) {
    try {
      const { status, ok } = await fetch(url, request);
      if (ok) return;
      // A 4xx status would not change with a retry. The throw passes through the `catch` below,
      // which lets this class out; other failed statuses go on to the retry.
      if (status >= 400 && status < 500)
        throw new RefusedError(`Failed to upload video with status ${status}`);
    } catch (failure) {
      if (failure instanceof RefusedError) throw failure;
      // A promise that stays pending also holds the loop in `uploadInChunks`, so neither further
      // chunks nor progress calls follow.
      if ((failure as Error | undefined)?.name === 'AbortError') return new Promise<never>(() => {});
      lastFailure = failure;
    }
    // Counted before the wait, so no time is lost after the last attempt: with `maxAttempts` 3 the
    // waits are 100 and 200 ms.
    if (++failures >= maxAttempts) throw lastFailure ?? new Error('Upload failed');
    // Outside the `try`, so running into the offline limit ends the upload even if attempts are
    // left. Waiting offline does not double `delay`.
    if (!navigator.onLine) await backOnline(request.signal);
    else {
      await new Promise(resolve => setTimeout(resolve, delay));
      delay *= 2;
    }
  }
}

class RefusedError extends Error {}

function backOnline(signal?: AbortSignal | null): Promise<void> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      removeEventListener('online', onOnline);
      // After an abort the promise stays pending instead, as an aborted upload must not report an
      // error.
      if (!signal?.aborted) reject(new Error('Upload failed - network is offline'));
    }, longestOfflineTime);
    const onOnline = () => {
      clearTimeout(timer);
      resolve();
    };
    addEventListener('online', onOnline, { once: true });
  });
}
