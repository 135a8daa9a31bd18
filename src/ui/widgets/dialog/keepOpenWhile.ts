/**
 * For dialogs that change or delete something on the server. Once the request has been sent, it cannot be taken back:
 * until the response, the dialog's cancel button is disabled, and Escape and Back do nothing.
 */
import type { OpenDialog } from './openDialogs';

/** In ms. After that the user can leave, although the request may still succeed. */
const TIME_LIMIT = 20_000;

/** Returns the request. */
export function keepOpenWhile<Request extends PromiseLike<unknown>>(
  request: Request,
  { options, widget }: Pick<OpenDialog, 'options' | 'widget'>,
): Request {
  const setSending = (isSending: boolean) => {
    options.isSending = isSending;
    for (const button of widget.querySelectorAll('.cancel-button, .dialog-close'))
      button.toggleAttribute('disabled', isSending);
  };
  const release = () => {
    clearTimeout(timer);
    setSending(false);
  };
  const timer = setTimeout(release, TIME_LIMIT);
  setSending(true);
  // The pressed button is disabled now, too, and the Tab key would leave the dialog.
  widget.querySelector<HTMLElement>('.dialog-inner')?.focus({ preventScroll: true });
  request.then(release, release);
  return request;
}
