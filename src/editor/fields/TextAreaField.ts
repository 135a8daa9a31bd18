/** A multi-line plain-text field of the editor form, such as the teaser. */
import { domUtil } from '~/foundation/app/domUtil';
import { TextField, type TextFieldOptions } from './TextField';

interface TextAreaFieldOptions extends TextFieldOptions {
  /** Prevents line breaks with the Enter key. */
  preventEnter?: boolean;
}

export class TextAreaField extends TextField<TextAreaFieldOptions> {
  protected override _createInput() {
    const input = domUtil.createEl('textarea', null, null, { rows: 3 });
    // On-screen keyboards do not always send a key event for Enter.
    if (this.options.preventEnter)
      input.addEventListener('beforeinput', event => {
        if (['insertLineBreak', 'insertParagraph'].includes(event.inputType)) event.preventDefault();
      });
    return input;
  }
}
