/** What kind of failure a call ended with. */
import type { ApiError } from './ApiError';

type Failure = Partial<ApiError> | null | undefined | object;

const isException = (error: Failure, type: string, identifier: number) => {
  const record = error as Partial<ApiError> | null | undefined;
  return record?.type === type || record?.identifier === identifier;
};

export const isInputRequiredException = (error: Failure): boolean =>
  isException(error, 'InputRequiredException', 403010);

export const isPasswordRequiredException = (error: Failure): boolean =>
  isException(error, 'PasswordRequiredException', 403042);

/** The user must complete a step before the session can continue; the sign-in pages show it. */
export function isBreakingException(error: Failure): boolean {
  const { type, links } = (error ?? {}) as Partial<ApiError>;
  return isInputRequiredException(error) || isPasswordRequiredException(error) || !!(type && links);
}
