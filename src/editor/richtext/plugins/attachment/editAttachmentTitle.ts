/** Asks for a new title of an attachment. An empty input changes nothing. */
import { promptTitle } from '../promptTitle';

export function editAttachmentTitle(title: string, onChange: (title: string) => void) {
  const texts = {
    headline: we.i18n.get('editor.field.rich-text.plugin.attachment.edit-title'),
    description: we.i18n.get('editor.field.rich-text.plugin.attachment.edit-title.description'),
    placeholder: we.i18n.get('editor.field.rich-text.plugin.attachment.edit-title.placeholder'),
  };
  promptTitle({ ...texts, title }, entered => {
    if (entered.trim() && entered !== title) onChange(entered.trim());
  });
}
