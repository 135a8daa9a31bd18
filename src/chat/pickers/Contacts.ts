/**
 * The contact picker. One tap opens a direct conversation; in group mode the user ticks participants and confirms; in
 * edit mode each tap adds a member to an existing group, or removes the one just added.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import type { Group, User } from '~/foundation/server/records';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { groupName, name } from '~/ui/util/ui/people/names';
import { Growl } from '~/ui/widgets/growl/Growl';
import type { Inbox } from '../inbox/Inbox';
import { whenStill } from '../overlays';
import { coverParent } from '../panel';
import { ContactsView } from './ContactsView';
import { createGroup } from './createGroup';
import { type ParticipantSelection, Participants } from './Participants';

export type MemberChange = 'add' | 'remove';
/**
 * Reports how a change ended. On 'fail' the picker takes the tick back; it does not read `id`,
 * because the callback already knows its member.
 */
export type MemberChangeCallback = (result: 'done' | 'fail', id?: string) => void;

export interface ContactsOptions {
  installationID: string;
  groupMode?: boolean;
  editMode?: boolean;
  /** On a desktop, hides back button, title and mode button. */
  headless?: boolean;
  /** Includes the signed-in user in the list. */
  renderMe?: boolean;
  /**
   * Must call `done` once the change has ended. Until then further taps on that member are ignored
   * and the header keeps its spinner.
   */
  changeMemberCallback?(
    id: string,
    change: MemberChange,
    done: MemberChangeCallback,
    skipConfirm: true,
  ): void;
  refreshMembersCallback?(): void;
}

interface ContactsShowOptions extends NavigationData {
  parent?: HTMLElement | null;
  inbox?: Inbox;
  /** The picker that opened this one. */
  sibling?: Contacts;
  selectedUserIDs?: ParticipantSelection;
  /**
   * Keeps the running search and its elements when the picker is shown again. The selection is
   * replaced all the same.
   */
  skipDispose?: boolean;
  forceOverlay?: boolean;
}

/**
 * Counts the signed-in user as well, see `onTap`.
 */
const GROUP_LIMIT = 128;
/**
 * Both delays are in milliseconds. The picker that opened this one starts closing 150 ms earlier.
 */
const SIBLING_CLOSE_DELAY = 350;
const MOBILE_CLOSE_DELAY = 500;

/**
 * Sorts without regard to case, so "alice" comes before "Bob". An ID without a record yields an
 * empty array, which `flatMap` drops: for the IDs a and b with a record for b alone, the result
 * holds one entry.
 */
function sortByName<T>(ids: string[], records: Map<string, T>, getName: (record: T) => string): T[] {
  const getKey = (record: T) => getName(record).toLowerCase();
  return ids.flatMap(id => records.get(id) ?? []).sort((a, b) => getKey(a).localeCompare(getKey(b)));
}

/**
 * The view is built on first use and dropped by a full dispose, so an undefined `view` means that
 * the picker is closed. Selection state lives in `participants`; taps change it first, and the
 * view is then redrawn from it.
 */
export class Contacts implements Page {
  readonly id = 'contacts';
  private view?: ContactsView;
  /**
   * Survives `dispose`, because a conversation is handed to the inbox after the picker may have
   * been disposed.
   */
  private shownWith: ContactsShowOptions = {};
  private participants = new Participants();
  /** The members that are being added or removed. */
  private readonly changing = new Set<string>();
  /**
   * Blocks taps and the mode button from the start of a creation until the picker is closed or the
   * request fails.
   */
  private isCreating = false;
  /** The request that creates a group. Closing the picker aborts it. */
  private creation?: AbortController;
  private groupPanel?: Contacts;
  private uncover?: () => void;

  constructor(private readonly options: ContactsOptions) {}

  /**
   * This getter and the next two are undefined while there is no view; `getWidget` creates it.
   */
  get widget() {
    return this.view?.widget;
  }

  get header() {
    return this.view?.header.widget;
  }

  get content() {
    return this.view?.list.content;
  }

  get headerTitle() {
    const { groupMode } = this.options;
    return we.i18n.get(groupMode ? 'widget.chat.contacts.title.multiple' : 'widget.chat.contacts.title');
  }

  getWidget() {
    return this.getView().widget;
  }

  show(options: ContactsShowOptions = {}) {
    // Showing an open picker again reuses its elements, but resets the state and reloads the
    // search.
    const isReset = !!this.view && !options.skipDispose;
    if (isReset) this.dispose(true);
    const view = this.getView();
    // Must be set before `asOverlay` is read below, which depends on `forceOverlay`.
    this.shownWith = options;
    this.participants = new Participants(options.selectedUserIDs);
    if (isReset) view.search?.autocomplete.reloadData();
    view.renderSelection();
    view.showLoading();
    // The callback may run after the picker was closed, so the view is checked again. For a panel,
    // `??=` keeps the parent from being covered a second time.
    if (this.asOverlay) whenStill(() => this.view && NavigationMgr.showOverlay(this));
    else if (options.parent) this.uncover ??= coverParent(view.widget, options.parent);
  }

  /**
   * With `onlyIDs` the result also has preselected members whose rows were not loaded yet. Without
   * it they are missing, since their records are unknown.
   */
  getSelectedUsers(options: { onlyIDs: true }): string[];
  getSelectedUsers(): User[];
  getSelectedUsers({ onlyIDs = false } = {}) {
    const ids = this.participants.getIDs('user');
    return onlyIDs ? ids : sortByName(ids, this.participants.users, user => name(user));
  }

  getSelectedGroups(options: { onlyIDs: true }): string[];
  getSelectedGroups(): Group[];
  getSelectedGroups({ onlyIDs = false } = {}) {
    const ids = this.participants.getIDs('userGroup');
    return onlyIDs ? ids : sortByName(ids, this.participants.groups, group => groupName(group));
  }

  _isSearchOpen() {
    return App.isMobile && !!this.view?.search?.isActive;
  }

  _closeSearch() {
    this.view?.search?.hide();
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.asOverlay) closeOverlay(this, event, options);
    else this.dispose();
  }

  /** A soft dispose resets the state but keeps the elements. */
  dispose(soft = false) {
    // The field is cleared before the abort, so that `finish` in `createGroup` sees a foreign
    // request and a failure caused by closing shows no error.
    const { creation } = this;
    this.creation = undefined;
    if (creation) this.view?.setCreating(false);
    creation?.abort();
    this.participants = new Participants();
    this.isCreating = false;
    if (soft || !this.view) return;
    // A panel takes its group panel down with it; overlays are closed one by one.
    if (!this.asOverlay) this.groupPanel?.dispose();
    this.view.dispose();
    this.uncover?.();
    this.view = this.uncover = this.groupPanel = undefined;
    // Not called in `_onClose`, because a swipe closes the overlay without it.
    this.options.refreshMembersCallback?.();
  }

  private get asOverlay() {
    return App.isMobile || !!this.shownWith.forceOverlay;
  }

  private getView(): ContactsView {
    this.view ??= new ContactsView({
      ...this.options,
      title: this.headerTitle,
      getParticipants: () => this.participants,
      onBack: event => this._onClose(event),
      onMode: () => (this.options.groupMode ? this.createGroup() : this.openGroupPanel()),
      onTap: id => this.onTap(id),
    });
    return this.view;
  }

  private onTap(id: string) {
    const { groupMode, editMode, renderMe } = this.options;
    // A second tap on the same member waits for the first change to be answered, other members can
    // be tapped meanwhile.
    if (this.isCreating || this.changing.has(id)) return;
    const isAdded = !this.participants.isSelected(id);
    // The signed-in user is a participant even if not listed.
    if (isAdded && this.participants.size >= (renderMe ? GROUP_LIMIT : GROUP_LIMIT - 1))
      return void new Growl(we.i18n.getMarkup('widget.chat.contacts.group.limit_reached', GROUP_LIMIT));
    this.toggle(id);
    if (editMode) this.changeMember(id, isAdded ? 'add' : 'remove');
    else if (!groupMode) this.openDirectConversation();
  }

  private toggle(id: string) {
    this.participants.toggle(id);
    this.view?.list.markRow(id);
    this.view?.renderSelection();
  }

  private changeMember(id: string, change: MemberChange) {
    // A failure is undone with `toggle` instead of `onTap`, so no opposite change is sent. When
    // several changes overlap, the spinner stays until the last answer, and that answer decides
    // whether the done mark appears.
    const onResult: MemberChangeCallback = result => {
      this.changing.delete(id);
      if (result === 'fail') this.toggle(id);
      if (!this.changing.size) this.view?.header.showProgress(result === 'done' ? 'done' : 'none');
    };
    // Registered before the call, because the callback may answer at once and would then delete an
    // ID that is not there yet.
    this.changing.add(id);
    this.view?.header.showProgress('loading');
    this.options.changeMemberCallback?.(id, change, onResult, true);
  }

  private openDirectConversation() {
    this.isCreating = true;
    // Read before closing: as a panel, the picker is disposed right away and its participants are
    // replaced.
    const users = this.getSelectedUsers();
    this.closeAfterCreation();
    this.shownWith.inbox?.createTemporaryConversation(users);
  }

  private createGroup() {
    if (this.isCreating || !this.participants.size) return;
    const participantIDs = [
      ...this.getSelectedUsers({ onlyIDs: true }),
      ...this.getSelectedGroups({ onlyIDs: true }),
    ];
    this.isCreating = true;
    this.view?.setCreating(true);
    const creation = new AbortController();
    this.creation = creation;
    // Tells whether the answer still belongs to the current request. After closing, `creation` is
    // undefined or a newer controller, and the late answer is ignored.
    const finish = () => {
      if (this.creation !== creation) return false;
      this.creation = undefined;
      this.view?.setCreating(false);
      return true;
    };
    createGroup(
      this.options.installationID,
      participantIDs,
      creation.signal,
      this.shownWith.inbox?.options.installation,
    )
      .done(conversation => {
        if (!finish()) return;
        // `isCreating` stays true here, so an overlay that is still closing ignores taps. After a
        // failure it is reset and the user can try again.
        this.closeAfterCreation();
        if (conversation) this.shownWith.inbox?.addConversation(conversation);
      })
      .fail(error => {
        if (!finish()) return;
        this.isCreating = false;
        defaultOnError(error);
      });
  }

  /** On a phone, the conversation opens above the pickers, which close once they are covered. */
  private closeAfterCreation() {
    // Remembers the view of this moment. If the picker was closed or rebuilt before the timer
    // fires, the views differ and the new one is left alone.
    const closeLater = (picker: Contacts | undefined, delay: number) => {
      const view = picker?.view;
      const close = () =>
        view && picker.view === view && picker._onClose(undefined, { skipTransition: true });
      setTimeout(() => whenStill(close), delay);
    };
    closeLater(this.shownWith.sibling, SIBLING_CLOSE_DELAY);
    if (this.asOverlay) closeLater(this, MOBILE_CLOSE_DELAY);
    else this.dispose();
  }

  private openGroupPanel() {
    // A closed group panel has no view and is replaced by a new one; an open one is kept.
    if (this.groupPanel?.view || this.isCreating) return;
    const { inbox } = this.shownWith;
    this.groupPanel = new Contacts({ installationID: this.options.installationID, groupMode: true });
    // Passing itself as `sibling` lets the group panel close this picker too once the group
    // exists.
    this.groupPanel.show({ parent: this.widget?.parentElement ?? inbox?.widget, inbox, sibling: this });
  }
}

declare global {
  interface ChatComponents {
    Contacts?: typeof Contacts;
  }
}
zura.deploy('we.ui.widget.chatcomponents.Contacts', () => Contacts);
