/** The full-page spinner that stands until the first page is shown. */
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
