/** The attachment button of the toolbar: uploads files, or edits the title of the selected attachment. */
import type { AstNode, Editor } from 'hugerte';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import text from '~/ui/util/text';
import { PluginName } from '../../constants';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { addBlockButton } from '../addBlockButton';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { ATTACHMENT_SELECTOR, readAttachment, setAttachmentTitle } from './attachmentMarkup';
import { editAttachmentTitle } from './editAttachmentTitle';

/**
 * Gives the editor one toolbar button with two uses: inside an attachment it asks for a new title,
 * elsewhere it requests files and uploads them with a placeholder. Independently of the button, a
 * parser filter turns stored attachment links into non-editable blocks whenever content is parsed.
 */
function addAttachment(editor: Editor) {
  const field = getField(editor);
  const link = editor.selection.getNode().closest(ATTACHMENT_SELECTOR);
  if (link)
    editAttachmentTitle(readAttachment(link).title ?? '', title =>
      editContent(field, () => setAttachmentTitle(link, title)),
    );
  else
    getRuntimeAdapter().requestFiles({}, files =>
      field.uploadFilesWithPlaceholder(files, 'click', text.getMaxAttachmentUploadSize()),
    );
}

/** Stored attachments have no editor classes; in the editor each must be a block. */
function markAsBlocks(links: AstNode[]) {
  for (const link of links) {
    const classes = link.attr('class')?.split(/\s+/) ?? [];
    // The filter receives all links, so ordinary ones are skipped here. Whole class names are
    // compared; "attachment-list" would not count.
    if (!classes.includes('attachment')) continue;
    // The set avoids a repeated marker when the content already has it: "attachment pdf" becomes
    // "attachment pdf mceNonEditable", and parsing that again changes nothing.
    link.attr('class', [...new Set([...classes, 'mceNonEditable'])].join(' '));
    link.attr('contenteditable', 'false');
  }
}

function init(editor: Editor) {
  // Registered at PreInit, when the parser exists but the initial content has not been parsed yet.
  editor.on('PreInit', () => editor.parser.addNodeFilter('a', markAsBlocks));
  addBlockButton(editor, PluginName.attachment, {
    icon: 'attachment',
    tooltip: we.i18n.get('editor.field.rich-text.plugin.attachment.tooltip'),
    selector: ATTACHMENT_SELECTOR,
    onAction: () => addAttachment(editor),
  });
}

export class AttachmentPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.attachment;

  protected createPlugin() {
    return { init };
  }
}
