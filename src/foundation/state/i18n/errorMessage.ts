/** The message shown for a failure: the text for its type, for its number, or the server's own message. */
import { isChunkLoadError } from '../../app/isChunkLoadError';
import { escapeText, type Markup } from '../../app/markup';
import type { ErrorRecord } from '../../server/records';
import { formatBytes } from './ByteFormat';
import { find, findMarkup, get, getMarkup } from './texts';

/**
 * Turns a failure into the one message shown for it, as plain text or as markup. A type name is
 * derived first, then the details of the failure choose a suffix and the placeholder values. The
 * key built from type and suffix is looked up before the one built from identifier and suffix. If
 * neither has a text, the failure's own message is used, and after that the text for unknown
 * errors.
 */
export interface ReportedError extends Partial<ErrorRecord> {
  /** Fills the placeholders of the text. */
  input?: unknown;
  afterAppResume?: boolean;
  fileFormat?: string;
}

const unknownError = 'unknown-error';
const causesWithOwnMessage = [
  'SSOCanceledException',
  'SSOUserCreationNotAllowedException',
  'UserCSVImportException',
];
const conflicts = ['UserName', 'Emails', 'ExternalID'];
const unknownBranchTypes = ['BranchDoesNotExistException', 'UnknownDomainException'];

/**
 * The chunk test comes first, since a plain `Error` without a `type` would otherwise end as
 * `unknown-error`. A listed cause then wins over the outer type. Otherwise only the prefix
 * changes: `OpenIDCanceledException` becomes `SSOCanceledException`.
 */
export function _getErrorType(error: ReportedError): string {
  if (isChunkLoadError(error)) return 'req-abort-bad-connection';
  const { type, cause } = error;
  if (cause?.type && causesWithOwnMessage.includes(cause.type)) return cause.type;
  return (type || unknownError).replace(/^OpenID/, 'SSO');
}

/** The variant of the type's text for this failure, and the values of its placeholders. */
function findVariant(error: ReportedError, type: string): { suffix: string; input: unknown } {
  const { identifier, extended } = error;
  const input = error.input ?? (identifier === 40105 ? extended?.domain : undefined);
  const variant = (suffix: string, detail: unknown = input) => ({ suffix, input: detail });
  const isIosShell = we.native === 'ios';

  // The first match wins, so the order of the checks from here on matters when several apply. A
  // conflict over `UserName` gives `.username`.
  if (
    identifier === 40305 &&
    extended?.conflictingProperty &&
    conflicts.includes(extended.conflictingProperty)
  )
    return variant(`.${extended.conflictingProperty.toLowerCase()}`);
  if (isIosShell && unknownBranchTypes.includes(type)) return variant('.ios');
  if (isIosShell && identifier === 40003 && error.fileFormat === 'heic') return variant('.heic');
  if (error.afterAppResume) return variant('.resume');

  // A policy sent with the failure goes before that of the branch. Missing or zero values become 6
  // and 1, so a policy with only a length of 9 fills the text with 9 and 1.
  const policy = extended?.passwordPolicy ?? we.authMgr?.getBranchConfig()?.passwordPolicy;
  if (identifier === 40002 && policy)
    return variant('.custom', [policy.minimumLength || 6, policy.minimumComplexity || 1]);

  if (!extended) return variant('');
  if (extended.blacklisted) return variant('.blacklisted');
  if (extended.parameterName) return variant(`.${extended.parameterName}`);
  if (type === 'MenuConstraintViolationException' && extended.constraint)
    return variant(`.${extended.constraint}`);
  // Both numbers are needed; a zero counts as missing and leads to the text without a suffix.
  const { limit, supplied } = extended;
  if (limit && supplied) {
    if (identifier === 4130071) return variant('.detailed', [formatBytes(limit), formatBytes(supplied)]);
    if (identifier === 4000073) return variant('.detailed', [limit, supplied]);
  }
  return variant('');
}

export const _getErrorSuffix = (error: ReportedError, type: string): string =>
  findVariant(error, type).suffix;

/**
 * `read` decides between text and markup. Both keys carry the suffix, and an empty text counts as
 * none.
 */
function findText<T extends string>(
  error: ReportedError | null | undefined,
  read: (key: string, input?: unknown) => T | undefined,
): T | undefined {
  if (!error) return undefined;
  const type = _getErrorType(error);
  const { suffix, input } = findVariant(error, type);
  return (
    read(`error.${type}${suffix}`, input) ||
    (error.identifier ? read(`error.api.${error.identifier}${suffix}`, input) : undefined)
  );
}

export const getErrorMessage = (error?: ReportedError | null): string =>
  findText(error, find) || error?.message || get(`error.${unknownError}`, undefined, unknownError);

/** The same message as markup, since some texts contain links. */
export const getErrorMarkup = (error?: ReportedError | null): Markup =>
  findText(error, findMarkup) || escapeText(error?.message ?? '') || getMarkup(`error.${unknownError}`);
