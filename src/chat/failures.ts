/** Failures of chat requests that are not simply reported. */
import type { ApiError } from '~/foundation/server/api/ApiError';

/** The conversation does not exist or the user has no access, so retrying cannot help. */
export const isUnavailable = (error?: ApiError) =>
  error?.type === 'NotFoundException' || error?.type === 'AccessDeniedException';

export const isAborted = (error?: ApiError) => error?.type === 'req-abort-by-user';
