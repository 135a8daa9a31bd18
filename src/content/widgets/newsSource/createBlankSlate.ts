/** The message that a news widget shows instead of posts, with a retry button after an error. */
import { createTextEl } from '~/ui/util/elements';

export function createBlankSlate(text: string, retry?: () => void): HTMLElement {
  const blankSlate = createTextEl('div', 'blank-slate', text);
  if (retry) {
    const button = createTextEl('button', 'default', we.i18n.get('error.page.button'), { type: 'button' });
    button.addEventListener('click', retry);
    blankSlate.append(button);
  }
  return blankSlate;
}
