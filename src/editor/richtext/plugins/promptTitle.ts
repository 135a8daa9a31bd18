/** Opens a small dialog for the title of a gallery image or an attachment. */

import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import { createTextEl } from '~/ui/util/elements';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import '~/ui/widgets/inputs/inputGroup.css';
import './promptTitle.css';

/**
 * Builds a labelled text field below a description, shows it in a confirm dialog and hands the
 * entered text to the caller's callback. The function returns at once, so the result arrives only
 * through that callback.
 */
interface PromptTitleOptions {
  headline: Markup;
  description: string;
  placeholder: string;
  title: string;
}

export function promptTitle(options: PromptTitleOptions, onOk: (title: string) => void) {
  const { headline, description, placeholder, title } = options;
  const content = domUtil.createEl('div', 'prompt-title');
  content.append(createTextEl('p', 'description', description));
  const group = domUtil.createEl('div', 'input-group', null, null, content);
  const attributes = { type: 'text', placeholder, 'aria-label': placeholder, value: title };
  const input = domUtil.createEl('input', null, null, attributes, group);
  // The value is read when the callback runs, so it is the edited text, passed on untrimmed and
  // possibly empty.
  new Dialog({ type: 'confirm', headline, content, nativeUI: false }, () => onOk(input.value));
  if (title) input.select();
}
