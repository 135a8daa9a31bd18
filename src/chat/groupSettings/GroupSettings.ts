/** The settings of a group conversation: an overlay on a phone, a panel over the conversation on a desktop. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { mayTakeFocus } from '~/foundation/runtime/userActivity';
import { type ApiError, isAborted } from '~/foundation/server/api/ApiError';
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { closeOverlay, getOverlayTransition } from '~/navigation/pages/pageButtons';
import { defaultOnError } from '~/ui/util/ui/feedback';
import type { ConversationEntity } from '../ConversationEntity';
import type { Conversation } from '../conversation/Conversation';
import type { Inbox } from '../inbox/Inbox';
import { whenStill } from '../overlays';
import { coverParent } from '../panel';
import type { MemberChange, MemberChangeCallback } from '../pickers/Contacts';
import { ActionList, type StatusAction } from './ActionList';
import { confirmAction, showLastAdminAlert } from './confirmAction';
import { GroupMembers, isMe } from './GroupMembers';
import { InfoSection } from './InfoSection';
import { MemberList } from './MemberList';
import type { PanelHost } from './PanelHost';
import { SettingsHeader } from './SettingsHeader';
import './groupSettings.css';

/**
 * Shows the settings as a page of the overlay stack or over a parent element, and connects the
 * sections with the requests they cause. The path is show, then refresh, which builds a
 * GroupMembers from the options, then render, which creates the sections around it. The sections
 * report back through callbacks and the PanelHost methods, and the member list is redrawn from the
 * shared GroupMembers. Requests can outlast the panel, so late steps check _isDisposed before they
 * report an error or reopen it.
 */
interface GroupSettingsOptions extends NavigationData {
  parent?: HTMLElement;
  data: ConversationEntity;
  /** Undefined for a standalone conversation. */
  inbox?: Inbox;
  conversation: Conversation;
  /** Called after the title or the picture has changed. */
  onUpdate(conversation: ConversationEntity): void;
  /**
   * Only the starting value. GroupMembers holds the current one and clears it when users give up
   * their own rights.
   */
  adminMode: boolean;
  forceOverlay?: boolean;
  /** When the user has asked for the settings, in ms since 1970. */
  askedAt: number;
}

/**
 * In ms, between a saved title and the closing of the overlay.
 */
const MOBILE_CLOSE_DELAY = 800;
/**
 * In ms, before the picker hears of a removal that the user had to confirm.
 */
const CONFIRMATION_FADE = 150;

export class GroupSettings implements Page, PanelHost {
  readonly id = 'group-settings';
  readonly widget = domUtil.createEl('div', 'group-settings chat-panel');
  /**
   * The tabindex of -1 lets show focus this container from code without making it a tab stop.
   */
  readonly content = domUtil.createEl('div', 'page-content scrolling', null, { tabindex: -1 }, this.widget);
  _isDisposed = true;
  private readonly sections = domUtil.createEl('div', 'scroller', null, null, this.content);
  private options?: GroupSettingsOptions;
  private members?: GroupMembers;
  private parts?: { header: SettingsHeader; info: InfoSection; memberList: MemberList };
  private isSaving = false;
  private uncover?: () => void;

  get header() {
    return this.parts?.header.widget;
  }

  get headerTitle() {
    return we.i18n.get(
      this.members?.adminMode
        ? 'widget.chat.group-settings.settings'
        : 'widget.chat.group-settings.settings.user',
    );
  }

  getWidget() {
    return this.widget;
  }

  show(options: GroupSettingsOptions) {
    // Uncovers a parent that is still covered from an earlier call, before the new options replace
    // the old ones.
    this.dispose();
    this._isDisposed = false;
    // Has to come before asOverlay is read, because that getter takes forceOverlay from the
    // options stored here.
    this.refresh(options);
    if (this.asOverlay) {
      this.widget.classList.add('page', getOverlayTransition());
      // The callback may run later, and a panel closed in the meantime must not appear.
      whenStill(() => this._isDisposed || NavigationMgr.showOverlay(this));
    } else if (options.parent) {
      const isIdle = mayTakeFocus(options.askedAt);
      const mayFocus = mayTakeFocus(options.askedAt, options.parent);
      this.uncover = coverParent(this.widget, options.parent);
      if (isIdle) Accessibility.focusFirstDescendant(this.content);
      // Whoever is still typing into the covered field must not press a button.
      else if (mayFocus) this.content.focus();
    }
  }

  /** Also called by the page stack, without options. */
  refresh(options?: Partial<GroupSettingsOptions>) {
    // A call without data and conversation leaves the present sections and their state as they
    // are.
    if (!options?.data || !options.conversation) return;
    this.options = options as GroupSettingsOptions;
    this.members = new GroupMembers(options.data, !!options.adminMode);
    this.render(this.members);
  }

  _onClose(event?: Event, options?: CloseOptions) {
    // An overlay that is not in the history yet is disposed directly, which also cancels the
    // pending showOverlay.
    if (this.asOverlay && NavigationMgr.history.includes(this)) closeOverlay(this, event, options);
    else this.dispose();
  }

  /**
   * Keeps options and members, because a request that ends after the panel has closed still needs
   * them, for example in closeConversation. A repeated call finds parts and uncover already
   * cleared.
   */
  dispose() {
    this._isDisposed = true;
    this.parts?.header.dispose();
    this.parts?.info.dispose();
    this.widget.remove();
    this.uncover?.();
    this.parts = this.uncover = undefined;
  }

  /**
   * An arrow function, so that it keeps its object when handed over as a plain callback.
   */
  readonly reportError = (error: ApiError) => {
    if (!this._isDisposed) defaultOnError(error);
  };

  changeMemberCallback(
    id: string,
    change: MemberChange,
    callback: MemberChangeCallback,
    skipConfirm = false,
  ) {
    const { members } = this;
    if (this._isDisposed || !members) return;
    const asksFirst = change === 'remove' && !skipConfirm;
    // The change is also the name of the GroupMembers method to call. It is wrapped in a function
    // so that a removal is sent only once the user has confirmed it.
    const request = () =>
      members[change](id)
        .done(() => {
          // Users who remove themselves have left the group, so the conversation closes as it does
          // after leaving.
          if (change === 'remove' && isMe(id)) this.closeConversation();
          this.refreshMembersCallback();
          if (asksFirst) setTimeout(() => callback('done'), CONFIRMATION_FADE);
          else callback('done');
        })
        .fail(error => {
          this.reportError(error);
          callback('fail', id);
        });
    if (asksFirst) confirmAction(isMe(id) ? 'leave' : 'member.remove', request, () => callback('fail', id));
    else request();
  }

  refreshMembersCallback() {
    this.parts?.memberList.render();
  }

  onRightsChanged() {
    const { members, parts } = this;
    if (!members || !parts) return;
    // The title field exists only in admin mode. If it is still there after the rights are gone,
    // the info section and the header need a full render; otherwise new member rows are enough.
    const hasLostRights = parts.info.input && !members.adminMode;
    if (hasLostRights) this.render(members);
    else this.refreshMembersCallback();
  }

  exit(action: 'leave' | 'delete') {
    const link = this.options?.data.links?.[action];
    const view = this.options?.conversation;
    if (!link || !view) return;
    // The last administrator may still delete the group, but not leave it.
    if (action === 'leave' && this.members?.isLastAdmin) return showLastAdminAlert();
    confirmAction(action, () => {
      // Stopped before the request, so that no poll asks for a conversation that is just being
      // left. Only a failure starts polling again.
      view.stopPolling();
      return ignoreGone(we.api.followLink(link))
        .done(() => this.closeConversation())
        .fail(error => {
          this.reportError(error);
          view.startPolling();
        });
    });
  }

  private get asOverlay() {
    return App.isMobile || !!this.options?.forceOverlay;
  }

  /** Keeps a title that is being typed, and the focus in it or on a row of the actions. */
  private render(members: GroupMembers) {
    const former = this.parts;
    // Read before the sections are replaced, since an element loses the focus when it leaves the
    // document. The index is -1 if no action row has it, and the later lookup then finds nothing.
    const focused = document.activeElement;
    const focusedAction = this.getActionRows().indexOf(focused as HTMLElement);
    former?.header.dispose();
    former?.info.dispose();
    const header = new SettingsHeader({
      title: this.headerTitle,
      onBack: event => this._onClose(event),
      onSave: members.adminMode ? event => this._onSave(event) : undefined,
    });
    const info = new InfoSection(members, {
      reportError: this.reportError,
      onInput: () => this.renderSaveButton(),
      onEnter: () => this._onSave(),
      onUpdate: () => this.options?.onUpdate(members.conversation),
    });
    // Only the value is copied. The default stays the saved title, so hasNewTitle remains true and
    // the save button enabled. Without admin mode there is no new field, and the typed text is
    // dropped.
    if (info.input && former?.info.input && former.info.hasNewTitle)
      info.input.value = former.info.input.value;
    const memberList = new MemberList(members, this, former?.memberList.showAll);
    const actions = new ActionList(members, {
      changeStatus: action => this.changeStatus(action),
      exit: action => this.exit(action),
    });
    this.parts = { header, info, memberList };
    this.widget.prepend(header.widget);
    this.sections.replaceChildren(info.widget, memberList.widget, actions.widget);
    // Needs the new parts to be assigned, and gives the new header its state, including a save
    // that is still running.
    this.renderSaveButton();
    this.getActionRows()[focusedAction]?.focus();
    if (!former?.info.input || focused !== former.info.input) return;
    // The former field is out of the document by now but still knows its selection, so the cursor
    // can return to the same place.
    const { selectionStart, selectionEnd, selectionDirection } = former.info.input;
    info.input?.focus({ preventScroll: true });
    info.input?.setSelectionRange(selectionStart, selectionEnd, selectionDirection ?? undefined);
  }

  private getActionRows() {
    return [...this.sections.querySelectorAll<HTMLElement>('.misc-actions > .item')];
  }

  private renderSaveButton() {
    const state = this.parts?.info.hasNewTitle ? 'enabled' : 'disabled';
    // A running save takes precedence over the state of the title.
    this.parts?.header.setSaveState(this.isSaving ? 'saving' : state);
  }

  private _onSave(event?: Event) {
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    // Ends up falsy in three cases: a save is already running, the title is unchanged, or
    // saveTitle has refused it.
    const call = !this.isSaving && this.parts?.info.hasNewTitle && this.parts.info.saveTitle();
    if (!call) return;
    this.isSaving = true;
    this.renderSaveButton();
    call
      .always(() => {
        this.isSaving = false;
        this.renderSaveButton();
      })
      .done(() => {
        if (App.isMobile) setTimeout(() => whenStill(() => this._onClose()), MOBILE_CLOSE_DELAY);
        else this._onClose();
      });
  }

  /**
   * Reloads the conversation afterwards, which notifies the inbox; the inbox closes a conversation that has moved to
   * the other list. A poll of the list, or the user's return to the app, may replace that load.
   */
  private changeStatus(action: StatusAction) {
    const view = this.options?.conversation;
    // Without a request, the undefined returned below tells ActionList to show no spinner.
    const call = linksStore.performAction(this.options?.data.status, action);
    if (!view || !call) return undefined;
    const reopen = () => this._isDisposed || view.openGroupSettings();
    view.stopPolling();
    // Polling resumes whether the request succeeds or fails. The reload is part of the returned
    // promise, so the action rows stay locked until it has ended. An aborted load reopens the
    // settings as well, because another load may have taken its place.
    return call
      .always(() => view.startPolling())
      .fail(this.reportError)
      .then(() => {
        view.refresh(true);
        return view.waitUntilLoaded();
      })
      .done(reopen)
      .fail(error => void (isAborted(error) && reopen()));
  }

  /** Called when the user has left or deleted the conversation. */
  private closeConversation() {
    if (!this.options) return;
    const { inbox, data } = this.options;
    NavigationMgr.hideAllDialogs({ noAnimations: true });
    // The inbox takes care of its own list. A standalone conversation has nothing left to show, so
    // the user goes to the home page.
    if (inbox) return inbox.removeConversation(data.id);
    NavigationMgr.hideAllOverlays(undefined, { skipTransition: true });
    NavigationMgr.goTo(we.getHomeLink());
  }
}

declare global {
  interface ChatComponents {
    GroupSettings?: typeof GroupSettings;
  }
}
zura.deploy('we.ui.widget.chatcomponents.GroupSettings', () => GroupSettings);
