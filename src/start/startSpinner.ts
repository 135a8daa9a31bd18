/** The full-page spinner, shown until the first page is ready. */
import { Spinner } from '~/ui/widgets/spinner/Spinner';

let spinner: Spinner | undefined;

export function showStartSpinner() {
  spinner ??= new Spinner({ parent: document.body, cssClass: 'start-spinner' });
}

export function hideStartSpinner() {
  spinner?.hide();
  spinner?.wrapper.remove();
  spinner = undefined;
}
