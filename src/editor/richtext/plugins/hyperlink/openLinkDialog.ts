/** Opens the dialog to add, change or remove a link. */
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '~/ui/util/elements';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import '~/ui/widgets/inputs/inputGroup.css';
import { toLinkURL } from './toLinkURL';
import './linkDialog.css';

/**
 * Builds the link form, shows it in a dialog and reports the outcome through callbacks, without
 * touching the editor itself. Saving runs through submit, which completes the address with
 * toLinkURL and calls onSave only if that yields a URL. Removing skips the validation. The caller
 * shapes the form: without text there is no text input, and onRemove adds the remove button and
 * switches the headline.
 */
export interface LinkDialogValues {
  href: string;
  /** Undefined if the link contains more than text, which the dialog must not replace. */
  text?: string;
  opensNewTab: boolean;
}

interface LinkDialogCallbacks {
  onSave(values: LinkDialogValues): void;
  /** Passed for an existing link. */
  onRemove?: () => void;
}

function addInput(parent: HTMLElement, label: string, attributes: Record<string, string>) {
  // The label element wraps the input, which ties the two together without an id.
  const group = domUtil.createEl('label', 'input-group', null, null, parent);
  group.append(createTextEl('span', '', label));
  return domUtil.createEl('input', null, null, { type: 'text', ...attributes }, group);
}

export function openLinkDialog(
  { href, text, opensNewTab }: LinkDialogValues,
  { onSave, onRemove }: LinkDialogCallbacks,
) {
  const content = domUtil.createEl('div', 'link-dialog');
  const urlInput = addInput(content, we.i18n.get('editor.field.rich-text.plugin.hyperlink.url'), {
    value: href,
    inputmode: 'url',
    autocapitalize: 'off',
    spellcheck: 'false',
  });
  // Exists from the start but empty, because screen readers announce an alert when its text
  // changes.
  const error = domUtil.createEl('p', 'link-dialog-error', null, { role: 'alert' }, content);
  const textLabel = we.i18n.get('editor.field.rich-text.plugin.hyperlink.text');
  const textInput = text === undefined ? undefined : addInput(content, textLabel, { value: text });

  const footer = domUtil.createEl('div', 'link-dialog-options', null, null, content);
  const option = domUtil.createEl('label', null, null, null, footer);
  const newTab = domUtil.createEl('input', null, null, { type: 'checkbox' }, option);
  newTab.checked = opensNewTab;
  option.append(we.i18n.get('editor.field.rich-text.plugin.hyperlink.new-tab'));
  if (onRemove) {
    const label = we.i18n.get('editor.field.rich-text.plugin.hyperlink.remove');
    const remove = createTextEl('button', 'light negative', label, { type: 'button' });
    remove.addEventListener('click', () => {
      // dialog is declared further down, which works because a click can only come after the
      // dialog has been created.
      dialog.hide();
      onRemove();
    });
    footer.append(remove);
  }

  function setInvalid(isInvalid: boolean) {
    error.textContent = isInvalid ? we.i18n.get('editor.field.rich-text.plugin.hyperlink.url.error') : '';
    urlInput.setAttribute('aria-invalid', String(isInvalid));
  }
  // Typing withdraws the error until the next attempt to save.
  urlInput.addEventListener('input', () => setInvalid(false));

  function submit() {
    const url = toLinkURL(urlInput.value);
    setInvalid(!url);
    // The dialog stays open with the input as typed, so that the address can be corrected.
    if (!url) return urlInput.focus();
    dialog.hide();
    // A blank text is replaced by the address as typed, not by the completed URL. Without a text
    // input the result stays undefined, which tells the caller to leave the content of the link
    // alone.
    const shownText = textInput && (textInput.value.trim() ? textInput.value : urlInput.value.trim());
    onSave({ href: url, text: shownText, opensNewTab: newTab.checked });
  }

  const headline = onRemove
    ? we.i18n.get('editor.field.rich-text.plugin.hyperlink.title.edit')
    : we.i18n.get('editor.field.rich-text.plugin.hyperlink.title.add');
  // submit hides the dialog itself, and only once the address is valid.
  const dialog = new Dialog({ type: 'confirm', headline, content, autoHide: false, nativeUI: false }, submit);
  // Must come after the dialog is created, since an input outside the document cannot take the
  // focus.
  urlInput.focus();
}
