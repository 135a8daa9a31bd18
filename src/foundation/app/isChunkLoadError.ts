/** Recognises the error of an `import()` whose bundle did not arrive, even after the retries. */
export interface ChunkLoadError extends Error {
  type: 'error' | 'missing' | 'timeout';
  request: string;
}

export const isChunkLoadError = (error: unknown): error is ChunkLoadError =>
  error instanceof Error && error.message.startsWith('Loading chunk');
