/** Creates the message that replaces missing content in hand-built pages. */
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '../../util/elements';
import './pageContent.css';

/** With `onRetry`, it includes a reload button. */
export function createBlankSlate(text: string, onRetry?: () => void): HTMLElement {
  const slate = domUtil.createEl('div', 'blank-slate');
  slate.append(createTextEl('p', '', text));
  if (!onRetry) return slate;
  const button = createTextEl('button', 'default', we.i18n.get('feed.error.reload'), { type: 'button' });
  button.addEventListener('click', () => {
    slate.remove();
    onRetry();
  });
  slate.append(button);
  return slate;
}
