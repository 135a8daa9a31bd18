/**
 * Mentions in comments. Typing "@" opens a list of people below the editor. Until one is selected, the "@" and the
 * search term are in a separate span.
 */
import type { Editor, EditorEvent } from 'hugerte';
import { createRef } from 'react';
import { editorMarkup } from '~/content/editorMarkup';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { User } from '~/foundation/server/records';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { toStoredText } from '~/ui/util/text/plainText';
import { name } from '~/ui/util/ui/people/names';
import { PluginName } from '../../constants';
import { MENTION_BLOCK } from '../../contentBlocks';
import { getField, getMentionsLink } from '../../editorOptions';
import { swallow } from '../../rules/swallow';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { MentionsDropdown, type MentionsDropdownHandle } from './MentionsDropdown';

const INPUT_CLASS = 'plugin-mentions-input';
const BLUR_DELAY = 200;
const abortKeys = ['ArrowRight', 'Right', 'ArrowLeft', 'Left', 'Delete', 'Del', 'Escape', 'Esc'];

/** German keyboards type it with AltGr+Q, which some browsers report as Ctrl+Alt+Q. */
const isAtKey = ({ key, ctrlKey, altKey, shiftKey }: KeyboardEvent) =>
  key === '@' || (key === 'q' && ctrlKey && altKey && !shiftKey);

class MentionsPlugin {
  private readonly dropdown = createRef<MentionsDropdownHandle>();
  /** Set while a mention is being typed. */
  private dropdownContainer?: HTMLElement;

  constructor(
    private readonly editor: Editor,
    private readonly link: HypermediaLink,
  ) {
    // Before the editor converts the text before a new line to a link.
    editor.on('keydown', event => this.onKeyDown(event), true);
    editor.on('input', event => this.onInput(event.data));
    editor.on('keyup', ({ key }) => {
      if (this.dropdownContainer) this.updateSearchTerm(key);
    });
    editor.on('blur', () =>
      setTimeout(() => editor.removed || editor.hasFocus() || this.abort(), BLUR_DELAY),
    );
    editor.on('reset', () => this.abort());
    editor.on('remove', () => this.unmountDropdown());
    // A comment can be sent while a mention is being typed.
    editor.on('PreProcess', ({ node }) => node.querySelectorAll(`.${INPUT_CLASS}`).forEach(domUtil.unwrap));
  }

  private get inputs() {
    return [...this.editor.getBody().querySelectorAll(`.${INPUT_CLASS}`)];
  }

  /** Returns the text after the "@", or undefined if the span or its "@" is gone. */
  private getCurrentInput(): string | undefined {
    const { inputs } = this;
    const text = inputs.length === 1 ? inputs[0].textContent : '';
    return text.startsWith('@') ? text.slice(1) : undefined;
  }

  private onKeyDown(event: EditorEvent<KeyboardEvent>) {
    if (!this.dropdownContainer) {
      if (!isAtKey(event) || this.editor.mode.isReadOnly()) return;
      swallow(event);
      return this.start();
    }
    // Enter and Escape then belong to the word that is being composed.
    if (event.isComposing) return;
    const { key } = event;
    if (abortKeys.includes(key) || (key === 'Backspace' && this.getCurrentInput() === '')) this.abort();
    else if (/^(Arrow)?(Up|Down)$/.test(key)) {
      swallow(event);
      this.dropdown.current?.move(key.endsWith('Up') ? -1 : 1);
    } else if (key === 'Enter') {
      const user = this.dropdown.current?.getSelectedUser();
      if (!user) return this.abort();
      swallow(event);
      this.choose(user);
    }
  }

  /** On-screen keyboards send no usable key events, so the "@" is already in the text. */
  private onInput(data?: string | null) {
    if (this.dropdownContainer) return this.updateSearchTerm(data);
    const range = this.editor.selection.getRng().cloneRange();
    if (data !== '@' || range.startContainer.nodeType !== Node.TEXT_NODE || !range.startOffset) return;
    range.setStart(range.startContainer, range.startOffset - 1);
    this.editor.selection.setRng(range);
    this.start();
  }

  private start() {
    const { editor } = this;
    const input = editor.dom.create('span', { class: INPUT_CLASS }, '@');
    const range = editor.selection.getRng();
    editor.undoManager.transact(() => {
      // Only the editor can delete a selection across paragraphs.
      if (range.startContainer !== range.endContainer) editor.execCommand('Delete');
      else range.deleteContents();
      editor.selection.getRng().insertNode(input);
      this.moveCaretToEnd(input);
    });
    this.dropdownContainer = domUtil.createEl('div', 'plugin-mentions-dropdown-container');
    editor.getContainer().parentElement?.append(this.dropdownContainer);
    this.renderDropdown('');
  }

  private moveCaretToEnd({ lastChild }: Element) {
    if (lastChild) this.editor.selection.setCursorLocation(lastChild, lastChild.textContent?.length ?? 0);
  }

  /** A space can be part of a name, as long as there are matches. */
  private isCancelled(input: string, key?: string | null): boolean {
    if (/^\s$|\s\s$/.test(input)) return true;
    return /\s$/.test(input) && key === ' ' && !!this.dropdown.current?.isEmpty();
  }

  private updateSearchTerm(key?: string | null) {
    const input = this.getCurrentInput();
    if (input === undefined || this.isCancelled(input, key)) return this.abort();
    let term = input.replace(/\s/g, ' ').trim();
    // iOS inserts the "@" although its key event was cancelled.
    if (App.isIOS && term.startsWith('@')) {
      term = term.slice(1);
      const [span] = this.inputs;
      span.textContent = `@${term}`;
      this.moveCaretToEnd(span);
    }
    this.renderDropdown(term);
  }

  private renderDropdown(searchTerm: string) {
    if (!this.dropdownContainer) return;
    mount(
      this.dropdownContainer,
      <AppProviders>
        {/* Deferred, because the root cannot be unmounted inside the click handler. */}
        <MentionsDropdown
          ref={this.dropdown}
          searchTerm={searchTerm}
          link={this.link}
          onChoose={user => queueMicrotask(() => this.choose(user))}
        />
      </AppProviders>,
    );
  }

  private choose(user: User) {
    const { editor } = this;
    this.unmountDropdown();
    const [input] = this.inputs;
    if (!input) return;
    const label = `@${name(user)}`;
    const attributes = {
      class: editorMarkup.nonEditable,
      contenteditable: 'false',
      'user-id': user.id,
      label: toStoredText(label),
    };
    const mention = editor.dom.create(MENTION_BLOCK, attributes, editor.dom.encode(label));
    const space = editor.getDoc().createTextNode('\u00A0');
    editor.focus();
    editor.undoManager.transact(() => {
      input.replaceWith(mention, space);
      editor.selection.setCursorLocation(space, 1);
    });
    getField(editor)._registerChange();
  }

  /** Ends the mention and keeps the typed text. */
  private abort() {
    if (!this.dropdownContainer) return;
    this.unmountDropdown();
    const { selection } = this.editor;
    const { endContainer, endOffset } = selection.getRng();
    this.inputs.forEach(domUtil.unwrap);
    if (endContainer.isConnected && endContainer.nodeType === Node.TEXT_NODE)
      selection.setCursorLocation(endContainer, endOffset);
  }

  private unmountDropdown() {
    if (!this.dropdownContainer) return;
    unmount(this.dropdownContainer);
    this.dropdownContainer.remove();
    this.dropdownContainer = undefined;
  }
}

export class MentionsPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.mentions;

  protected createPlugin() {
    return {
      init(editor: Editor) {
        const link = getMentionsLink(editor);
        if (link) new MentionsPlugin(editor, link);
      },
    };
  }
}
