/** Creates the message that replaces missing content in hand-built screens. */
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '../../util/elements';
import './pageContent.css';

/** With `onRetry`, it includes a button, which removes the message. */
export function createBlankSlate(
  text: string,
  onRetry?: () => void,
  buttonText = we.i18n.get('feed.error.reload'),
): HTMLElement {
  const slate = domUtil.createEl('div', 'blank-slate');
  if (text) slate.append(createTextEl('p', '', text));
  if (!onRetry) return slate;
  const button = createTextEl('button', 'default', buttonText, { type: 'button' });
  button.addEventListener('click', () => {
    slate.remove();
    onRetry();
  });
  slate.append(button);
  return slate;
}
