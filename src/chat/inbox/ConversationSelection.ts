/** The open conversation of the inbox: keeps conversation view, selected row and URL in sync. */
import { App } from '~/foundation/app/App';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { type ConversationEntity, isTemporaryID } from '../ConversationEntity';
import { closeOverlaysAbove, whenStill } from '../overlays';
import type { ConversationIndex } from './ConversationIndex';
import type { ConversationList } from './ConversationList';
import { ConversationURL } from './ConversationURL';
import type { Inbox } from './Inbox';

export class ConversationSelection {
  /** The conversation that is shown, or will be once the list has loaded. */
  activeID?: string;
  /** The conversation of a link, while it is loaded separately. */
  private requestedID?: string;
  private isDisposed = false;
  private readonly url: ConversationURL;

  constructor(
    private readonly inbox: Inbox,
    private readonly index: ConversationIndex,
    private readonly list: ConversationList,
    /** Adds a conversation that was loaded separately to the list. */
    private readonly addToList: (conversation: ConversationEntity) => void,
  ) {
    this.activeID = inbox.options.activeConversation;
    this.url = new ConversationURL(inbox.options.installation);
    this.view.replaceTemporaryID = (temporaryID, id) => {
      index.replacements.set(temporaryID, id);
      if (this.activeID === temporaryID) this.activeID = id;
    };
  }

  /** Shows a loaded conversation, or the first one if the id is missing or unknown. */
  show(id?: string, isUserChoice = false) {
    const conversation = this.index.get(id) ?? this.index.ordered.at(0);
    if (!conversation) return;
    if (App.isMobile) whenStill(() => this.showInView(conversation));
    else {
      this.showInView(conversation);
      this.url.update(conversation.id, isUserChoice);
    }
  }

  /** For a choice by the user, who may start writing. */
  choose(id: string) {
    this.show(id, true);
    if (App.isMobile) return;
    this.list.findItemByID(id)?.scrollIntoView?.({ block: 'nearest' });
    if (!App.isTouchDevice) this.view.focusComposeArea();
  }

  /** Shows the conversation of a link, even if the list has not loaded it or it is in the other list. */
  open(requestedID: string) {
    // The URL of the previous choice was routed only after the next one.
    if (this.url.hasNewChoice) return;
    // The URL can still contain the id of a temporary conversation.
    const id = this.index.replacements.get(requestedID) ?? requestedID;
    const known = this.index.get(id);
    // An archived one is not in the list.
    if (!known && id !== requestedID && id === this.view.conversationID) return;
    if (known || isTemporaryID(id)) return this.show(known?.id);
    this.activeID = this.view.conversationID;
    this.requestedID = id;
    const isCurrent = () => !this.isDisposed && this.requestedID === id;
    this.inbox
      .forceLoadConversation(id)
      .done(conversation => {
        if (!isCurrent()) return;
        this.addToList(conversation);
        this.show(conversation.id);
      })
      .fail(error => {
        if (!isCurrent()) return;
        this.requestedID = undefined;
        defaultOnError(isGone(error) ? we.i18n.get('widget.chat.conversation.unavailable') : error);
        if (!App.isMobile) this.show(this.activeID);
        // It is opened when the list has loaded.
        else if (!isGone(error)) this.activeID ??= id;
      });
  }

  /** After the list has loaded: shows the requested conversation or, on a desktop, at least the first one. */
  restore() {
    const { activeID, view } = this;
    if (this.requestedID) return;
    const replacement = this.index.getReplacement(activeID);
    if (replacement) view.handDraftTo(replacement.id);
    // The response to the first message replaces the temporary conversation.
    if (view.isSending) return;
    if (replacement) this.show(replacement.id);
    else if (activeID && activeID !== view.conversationID) {
      // On a phone, it would cover what somebody has opened above the inbox meanwhile.
      const isCovered =
        !view.conversationID && NavigationMgr.history.at(-1) !== this.inbox.options.clientView;
      if (App.isMobile && isCovered) this.activeID = undefined;
      else this.open(activeID);
    } else if (!activeID && !App.isMobile) this.show();
  }

  /** Reloads the open conversation if the list has a newer version of it, or does not contain it. */
  refresh(isUnlisted: boolean) {
    const listed = this.index.get(this.activeID);
    const shown = this.view.conversation;
    if (!listed || listed.id !== shown?.id) return;
    if (isUnlisted || listed.etag !== shown.etag || listed.unreadMessagesCount) this.view.refresh(false);
  }

  markRow() {
    this.list.changeSelection(this.activeID ?? this.requestedID);
  }

  close() {
    this.activeID = undefined;
    this.url.cancel();
    this.view.dispose(true);
    if (App.isMobile) closeOverlaysAbove(this.inbox.options.clientView);
    else NavigationMgr.hideAllDialogs({ noAnimations: true });
  }

  dispose() {
    this.isDisposed = true;
    this.url.cancel();
  }

  private get view() {
    return this.inbox.conversation;
  }

  private showInView(conversation: ConversationEntity) {
    const { view, inbox } = this;
    if (this.isDisposed) return;
    this.requestedID = undefined;
    this.activeID = conversation.id;
    if (view.conversationID !== conversation.id) view.show({ conversation, inbox });
    this.markRow();
  }
}
