/** Feedback in forms: busy buttons, error messages and highlighted fields. */

import { getMarkup, type Markup, setMarkup } from '~/foundation/app/markup';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { ErrorRecord } from '~/foundation/server/records';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { type HttpError, isRequestError, type NetworkError } from '~/foundation/server/rest/errors';
import { Spinner, type SpinOptions } from '../../widgets/spinner/Spinner';
import { debounce } from '../common';
import { sanitize } from './html';

/**
 * Either an error record, possibly incomplete, or a finished message as markup.
 */
type Failure = Partial<ErrorRecord> | Markup | null | undefined;

/** What busy buttons showed before. */
const busyButtons = new WeakMap<HTMLElement, { content: Markup; spinner?: Spinner }>();
/**
 * Counts the spinners across all buttons, so each data-spinner-id is used once per page load.
 */
let spinnerCount = 0;

/** Disables the button and shows the text, optionally with a spinner. Returns null if the button is already busy. */
export function setBtnLoading<B extends HTMLElement>(
  button: B | null | undefined,
  busy: unknown = true,
  text?: string | null,
  spinOptions?: SpinOptions | boolean | null,
): B | null {
  if (!button) return null;
  // Only a strict false restores the button; other values, even null or 0, make it busy.
  if (busy === false) return restoreButton(button);
  // This also covers a button that was disabled for another reason. For a busy one it keeps the
  // loading text from being stored as the normal content.
  if (button.hasAttribute('disabled')) return null;

  button.setAttribute('disabled', '');
  // The content has to be read before setMarkup replaces it, because restoreButton puts back
  // exactly this value.
  const state: { content: Markup; spinner?: Spinner } = { content: getMarkup(button) };
  busyButtons.set(button, state);
  button.setAttribute('data-normal-text', state.content);
  setMarkup(button, sanitize(text));
  if (spinOptions) {
    const options = spinOptions === true ? {} : spinOptions;
    const isPlain = !!button.closest('.dialog') && (!we.mobile || we.platform === 'android');
    // Order matters in these options: radius and length are defaults that the caller can override,
    // the colour falls back to that of the button's text, and the settings for a plain spinner
    // come last and override the caller's.
    state.spinner = new Spinner(
      { parent: button, cssClass: text ? undefined : 'alone' },
      {
        radius: 4,
        length: 3,
        ...options,
        color: options.color ?? getComputedStyle(button).color,
        ...(isPlain && { useCssAnimations: false, hwaccel: false }),
      },
    );
    // Comes after setMarkup, which replaces the whole content; the spinner then stands before the
    // text.
    button.prepend(state.spinner.wrapper);
    button.setAttribute('data-spinner-id', String(spinnerCount++));
  }
  return button;
}

/**
 * Also works for a button that was never busy: it is enabled and, as nothing is stored for it,
 * keeps its content.
 */
function restoreButton<B extends HTMLElement>(button: B): B {
  button.removeAttribute('disabled');
  const state = busyButtons.get(button);
  state?.spinner?.hide();
  if (state) setMarkup(button, state.content);
  busyButtons.delete(button);
  button.removeAttribute('data-spinner-id');
  button.removeAttribute('data-normal-text');
  return button;
}

/** Shows the failure to the user, unless the user has cancelled the request. */
export function defaultOnError(failure?: Failure | HttpError | NetworkError) {
  // Errors of the API classes are converted first, because the check for a cancelled request below
  // is made on the result.
  const error = isRequestError(failure) ? toErrorRecord(failure) : failure;
  if (isAborted(error)) return;
  void import('../../widgets/growl/Growl').then(({ Growl }) => new Growl(error ?? {}));
}

/**
 * Failures whose cause is known to be something other than the size; their own message is shown.
 */
const otherUploadErrors = ['req-abort-bad-connection', 'req-abort-server-down', 'MalwareFoundException'];

/**
 * Servers and proxies report files that are too large in different ways, so all other failures show the size limit.
 */
export function defaultOnUploadError(error?: Failure, sizeLimit?: number) {
  // A failure that is not an object, such as a finished message, yields no type and is therefore
  // shown as it is, as are null and undefined.
  const { identifier, type } = typeof error === 'object' ? (error ?? {}) : {};
  const isOther = !type || otherUploadErrors.includes(type) || isAborted(error);
  // For example, identifier 40003 shows its own message whatever its type, while an unlisted type
  // without that identifier leads to the size limit below.
  if (identifier === 40003 || isOther) return defaultOnError(error);
  void import('../text').then(({ default: text }) => {
    const limit = text.formatBytes(sizeLimit ?? text.getMaxFileUploadSize());
    defaultOnError(we.i18n.getMarkup('error.FileUpload.possibly-too-big', limit));
  });
}

type Checker = () => boolean;

export const checkBtnState = (button: HTMLElement, checker: Checker) =>
  void button.toggleAttribute('disabled', !checker());

/** Enables the button only while `checker` accepts the field's content. */
export function checkBtnStateOnInput(
  field?: HTMLElement | null,
  button?: HTMLElement | null,
  checker?: Checker,
) {
  if (!field || !button || typeof checker !== 'function') return;
  // The button stays disabled until the first event has been checked, whatever the field already
  // contains.
  button.setAttribute('disabled', '');
  // Both events share one debounced function, so a key press that fires input and keyup in quick
  // succession needs only one check.
  const check = debounce(() => checkBtnState(button, checker), 200);
  for (const event of ['input', 'keyup']) field.addEventListener(event, check);
}

/** Briefly highlights a field or an entry. */
export function highlight(element?: HTMLElement | null, kind?: 'info' | (string & {})) {
  if (!element) return;
  const { style } = element;
  style.backgroundColor = kind === 'info' ? 'rgba(250, 255, 153, 0.95)' : 'rgba(255, 173, 152, 0.95)';
  // The colour appears at once because no transition is set yet. After 10 ms it fades for 800 ms,
  // and the transition is removed after 1000 ms, when the fade is over.
  setTimeout(() => {
    style.transition = 'background-color 800ms ease-in-out';
    style.backgroundColor = '';
    setTimeout(() => {
      style.transition = '';
    }, 1000);
  }, 10);
}
