/** Creates the button below a hand-built list whose next page could not be loaded. */
import { createTextEl } from '../../util/elements';
import './retryButton.css';

export function createRetryButton(retry: () => void): HTMLElement {
  const button = createTextEl('button', 'default list-retry', we.i18n.get('error.page.button'), {
    type: 'button',
  });
  button.addEventListener('click', () => {
    button.remove();
    retry();
  });
  return button;
}
