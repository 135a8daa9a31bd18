/**
 * The compose area below a conversation: a text field that grows with its text, one attached file, and the send
 * button.
 */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '~/ui/util/elements';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { autogrowSimple } from '~/ui/util/ui/forms';
import { HotkeyRegistry } from '~/ui/widgets/dialog/HotkeyRegistry';
import { AttachmentField } from './AttachmentField';
import { joinDrafts, type MessageDraft } from './drafts';
import './composeArea.css';

const MAX_FIELD_HEIGHT = 200;

export class ComposeArea {
  readonly widget = domUtil.createEl('div', 'compose-area');
  isSending = false;
  private isWritable = false;
  /** The text that is being sent, as long as the field still starts with it. */
  private sentText?: string;
  /** Whether the next message was begun directly behind the one that could not be sent. */
  private hasNext = false;
  private readonly attachment = new AttachmentField(() => {
    this.updateControls();
    this.onChange();
  });
  private readonly input = domUtil.createEl('textarea', 'no-resize', null, {
    rows: 1,
    dir: 'auto',
    placeholder: we.i18n.get('widget.chat.conversation.compose.placeholder'),
    'aria-label': we.i18n.get('widget.chat.conversation.compose.aria.label'),
  });
  private readonly button = createTextEl(
    'button',
    'default send',
    we.i18n.get('widget.chat.conversation.compose.send'),
    { type: 'button' },
  );
  private readonly hotkey?: ReturnType<typeof HotkeyRegistry.add>;

  constructor(
    private readonly onSend: (draft: MessageDraft) => void,
    private readonly onChange: () => void,
  ) {
    const wrapper = domUtil.createEl('div', 'compose-area-wrapper', null, null, this.widget);
    domUtil.createEl('div', 'preview-wrapper', null, null, wrapper).append(this.attachment.widget);
    domUtil.createEl('div', 'input-group textarea light', null, null, wrapper).append(this.input);
    wrapper.append(this.button);

    this.input.addEventListener('beforeinput', () => {
      const { selectionStart, selectionEnd } = this.input;
      if (this.sentText && !selectionStart && selectionEnd >= this.sentText.length) this.sentText = undefined;
    });
    this.input.addEventListener('input', event => {
      if (!this.input.value.startsWith(this.sentText ?? '')) this.sentText = undefined;
      // Measuring briefly shrinks the field, which must not move the messages above it.
      this.widget.style.height = `${this.widget.offsetHeight}px`;
      autogrowSimple(MAX_FIELD_HEIGHT, event);
      this.widget.style.removeProperty('height');
      this.updateControls();
      this.onChange();
    });
    this.button.addEventListener('click', this.send);
    // Keeps the focus in the field, so that a phone's keyboard stays open between messages.
    wrapper.addEventListener('mousedown', event => {
      if (event.target === this.button || event.target === wrapper) event.preventDefault();
    });
    if (!App.isMobile && !App.isTouchDevice)
      this.hotkey = HotkeyRegistry.add(we.os === 'mac' ? 'meta+enter' : 'ctrl+enter', this.send, {
        element: this.input,
      });
    this.updateControls();
  }

  get draft(): MessageDraft {
    return { text: this.input.value, file: this.attachment.file };
  }

  /** What the user has typed since the last message was sent. */
  get rest(): MessageDraft {
    if (!this.isSending) return this.draft;
    return { text: this.input.value.slice(this.sentText?.length ?? 0) };
  }

  get canSend() {
    return this.isWritable && !this.isSending && (!!this.attachment.file || !!this.input.value.trim());
  }

  /** `sent` is still being sent, and shown in front of what was typed since. */
  showDraft(rest: MessageDraft, sent?: MessageDraft) {
    this.endLoadingState();
    this.hasNext = false;
    if (!sent) return this.setDraft(rest);
    const draft = joinDrafts(sent, rest);
    this.startLoadingState(draft.text.slice(0, draft.text.length - rest.text.length));
    this.setDraft(draft);
  }

  setDraft({ text, file }: MessageDraft) {
    this.input.value = text;
    this.attachment.setFile(file);
    this.input.removeAttribute('style');
    if (text) this.input.dispatchEvent(new Event('input'));
  }

  setWritable(isWritable: boolean) {
    this.isWritable = isWritable;
    this.updateControls();
  }

  /** Removes the sent message from the field, and keeps what the user has typed since. */
  finishSending() {
    const { rest } = this;
    this.endLoadingState();
    this.setDraft(rest);
  }

  /** Keeps the message, even if the user has already replaced it by the next one. */
  cancelSending({ text }: MessageDraft) {
    const wasReplaced = this.sentText === undefined;
    this.hasNext = !!this.rest.text;
    this.endLoadingState();
    if (wasReplaced) this.setDraft(joinDrafts({ text }, this.draft));
    this.updateControls();
    this.onChange();
  }

  /** Removes a message that has arrived, although sending it seemed to have failed. */
  drop({ text, file }: MessageDraft) {
    const { draft } = this;
    if (this.isSending || !draft.text.startsWith(text)) return;
    const added = draft.text.slice(text.length);
    // Somebody has corrected its last word.
    if (!this.hasNext && /\S$/.test(text) && /^\S/.test(added)) return;
    const rest = added.replace(/^\s/, '');
    const [start, end] = [this.input.selectionStart, this.input.selectionEnd].map(place =>
      Math.max(0, place - draft.text.length + rest.length),
    );
    this.setDraft({ text: rest, file: draft.file === file ? undefined : draft.file });
    // In Safari, this would also focus the field.
    if (document.activeElement === this.input) this.input.setSelectionRange(start, end);
    this.onChange();
  }

  focus() {
    this.input.focus({ preventScroll: true });
  }

  reset() {
    this.endLoadingState();
    this.setDraft({ text: '' });
    this.input.blur();
  }

  dispose() {
    HotkeyRegistry.remove(this.hotkey);
  }

  private readonly send = () => {
    if (!this.canSend) return;
    this.button.style.width = `${this.button.offsetWidth}px`;
    if (this.input.value) this.focus();
    this.startLoadingState(this.input.value);
    this.onSend(this.draft);
  };

  private startLoadingState(sentText: string) {
    setBtnLoading(this.button, true, `${we.i18n.get('widget.chat.conversation.compose.send')} ...`, true);
    this.isSending = true;
    this.sentText = sentText;
    this.updateControls();
  }

  private endLoadingState() {
    this.isSending = false;
    this.sentText = undefined;
    setBtnLoading(this.button, false);
    this.button.style.removeProperty('width');
  }

  /** The field stays enabled during a send: disabling it would close the keyboard and drop keystrokes. */
  private updateControls() {
    this.input.disabled = !this.isWritable;
    this.button.disabled = !this.canSend;
    this.attachment.setDisabled(!this.isWritable || this.isSending);
    const { file } = this.attachment;
    this.widget.classList.toggle('has-preview', !!file?.isImage);
    this.widget.classList.toggle('no-preview', !!file && !file.isImage);
  }
}
