/** Creates the message that replaces missing content in hand-built screens. */
import { domUtil } from '~/foundation/app/domUtil';
import { retryWhileShown } from '~/foundation/runtime/retryLoads';
import { createTextEl } from '../../util/elements';
import './pageContent.css';

/**
 * With `load`, it includes a button, which removes the message and loads the content. The app does the same by itself
 * once it may succeed, unless the button has its own text (it leads elsewhere) or `isTemporary` is false.
 */
export function createBlankSlate(
  text: string,
  load?: () => void,
  buttonText?: string,
  isTemporary = !buttonText,
): HTMLElement {
  const slate = domUtil.createEl('div', 'blank-slate');
  if (text) slate.append(createTextEl('p', '', text));
  if (!load) return slate;
  const reload = () => {
    slate.remove();
    load();
  };
  if (isTemporary) retryWhileShown(slate, reload);
  const button = createTextEl('button', 'default', buttonText ?? we.i18n.get('feed.error.reload'), {
    type: 'button',
  });
  button.addEventListener('click', reload);
  slate.append(button);
  return slate;
}
