/** The link button, also Ctrl+K: links the selected text, or edits the link at the caret. */
import type { Editor } from 'hugerte';
import { PluginName } from '../../constants';
import { getBlock } from '../../regions';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { type LinkDialogValues, openLinkDialog } from './openLinkDialog';

/** The dialog's input has one line and would remove line breaks, which would count as an edit of the text. */
const toLine = (text: string) => text.replace(/(?<!\s)\s*[\r\n]\s*/g, ' ');

class HyperlinkPlugin {
  constructor(private readonly editor: Editor) {
    this.initPluginHandler();
  }

  private initPluginHandler() {
    const { editor } = this;
    editor.ui.registry.addToggleButton('hyperlink', {
      icon: 'link',
      tooltip: we.i18n.get('editor.field.rich-text.plugin.hyperlink.tooltip'),
      onAction: () => this.showDialog(),
      onSetup: button => {
        const update = () => {
          button.setActive(!!this.getLink());
          button.setEnabled(!getBlock(editor.selection.getNode()));
        };
        editor.on('NodeChange', update);
        return () => editor.off('NodeChange', update);
      },
    });
    if (editor.options.get('toolbar')) editor.addShortcut('meta+k', '', () => this.showDialog());
  }

  /** Attachments are links, too, but they are blocks. */
  private getLink(): HTMLAnchorElement | null {
    const node = this.editor.selection.getStart();
    return getBlock(node) ? null : node.closest('a[href]');
  }

  private getText(link: HTMLAnchorElement | null): string | undefined {
    if (link) return link.querySelector('img') ? undefined : toLine(link.textContent);
    const { selection } = this.editor;
    const isText = selection.getSelectedBlocks().length < 2 && !selection.getContent().includes('<img');
    return isText ? toLine(selection.getContent({ format: 'text' })) : undefined;
  }

  private showDialog() {
    const { editor } = this;
    if (getBlock(editor.selection.getNode())) return;
    const link = this.getLink();
    const text = this.getText(link);
    // The editor keeps its selection. A bookmark would not: it counts nodes, and an upload may end meanwhile.
    const edit = (change: () => void) => {
      if (editor.removed) return;
      editor.focus();
      editor.undoManager.transact(change);
      editor.nodeChanged();
    };
    openLinkDialog(
      { href: link?.getAttribute('href') ?? '', text, opensNewTab: !link || link.target === '_blank' },
      {
        onSave: values => edit(() => this.apply(link, values, values.text !== text)),
        onRemove: link ? () => edit(() => editor.dom.remove(link, true)) : undefined,
      },
    );
  }

  private apply(
    link: HTMLAnchorElement | null,
    { href, text = '', opensNewTab }: LinkDialogValues,
    hasNewText: boolean,
  ) {
    const { editor } = this;
    const target = opensNewTab && !href.startsWith('#') ? { target: '_blank', rel: 'noopener' } : undefined;
    if (link) {
      editor.dom.setAttribs(link, { href, target: null, rel: null, ...target });
      if (hasNewText) link.textContent = text;
      editor.selection.select(link);
    } else if (hasNewText) {
      editor.insertContent(editor.dom.createHTML('a', { href, ...target }, editor.dom.encode(text)));
    } else editor.execCommand('mceInsertLink', false, { href, ...target });
    this.moveCaretBehindLink();
  }

  /** With the caret at the end of a link, Firefox would add further text to the link. */
  private moveCaretBehindLink() {
    const { selection } = this.editor;
    selection.collapse();
    const link = this.getLink();
    if (!link) return;
    const range = selection.getRng().cloneRange();
    range.setEndAfter(link);
    if (range.toString()) return;
    range.collapse();
    selection.setRng(range);
  }
}

export class HyperlinkPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.hyperlink;

  protected createPlugin() {
    return { init: (editor: Editor) => void new HyperlinkPlugin(editor) };
  }
}
