/** The elements of a conversation view: header, messages and compose area in their root. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { ComposeArea } from './ComposeArea';
import { ConversationHeader } from './ConversationHeader';
import type { MessageDraft } from './drafts';
import { fitAboveKeyboard } from './fitAboveKeyboard';
import { MessageArea } from './MessageArea';
import '../chat.css';
import './conversation.css';

interface FrameActions {
  onBack(event: Event): void;
  onSettings(): void;
  onSend(draft: MessageDraft): void;
  onDraftChange(): void;
}

export class ConversationFrame {
  readonly widget = domUtil.createEl('div', 'conversation');
  readonly messages = new MessageArea();
  readonly header: ConversationHeader;
  readonly compose: ComposeArea;
  /**
   * Field initializers run from top to bottom and before the constructor body, so the widget has
   * to be declared above this line. On desktops it stays undefined, which is why dispose() calls
   * it with ?.
   */
  private readonly stopFitting = App.isMobile ? fitAboveKeyboard(this.widget) : undefined;

  constructor(actions: FrameActions) {
    this.header = new ConversationHeader(actions);
    this.compose = new ComposeArea(actions.onSend, actions.onDraftChange);
    // Outside phones the frame starts hidden, the state to which reset() also returns it.
    this.widget.classList.add(...(App.isMobile ? ['page', getOverlayTransition()] : ['hidden']));
    // The header must be attached here before it first renders on a phone, because it then swaps
    // its widget with replaceWith(), which does nothing for an element without a parent.
    this.widget.append(this.header.widget, this.messages.content, this.compose.widget);
  }

  reset() {
    this.compose.reset();
    this.messages.clear();
    if (!App.isMobile) this.widget.classList.add('hidden');
  }

  dispose() {
    this.stopFitting?.();
    this.header.dispose();
    this.messages.dispose();
    this.compose.dispose();
    this.widget.remove();
  }
}
