/** Lets users join and leave groups. Each change is saved immediately. The sign-up uses the same list. */
import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Group, SessionInfo } from '~/foundation/server/records';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import type { NavigationData } from '~/navigation/page';
import { BaseProviders } from '~/ui/BaseProviders';
import { createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { groupName } from '~/ui/util/ui/people/names';
import { SearchField } from '~/ui/widgets/search/SearchField';
import { invalidateFeeds } from '../queries/cachePosts';
import { readSubscription, type Subscription } from '../subscriptions/Subscription';
import { SubscriptionManager } from '../subscriptions/SubscriptionManager';
import { markEnds, renderRow } from '../subscriptions/subscriptionRow';

/**
 * Milliseconds without further typing before a search is sent.
 */
const SEARCH_DELAY = 300;

/** The user whose groups are listed. Set by `show` or `init`. */
interface Scope {
  /**
   * Undefined if nobody is signed in. The list still loads then, but `toggle` does nothing.
   */
  userID?: string;
  /**
   * Sent with list requests and membership changes. `show` leaves it unset, `init` takes it from
   * the session it is given.
   */
  sessionID?: string;
  skipDiscoverProcessing?: boolean;
  /** Added to every list request. */
  filter?: object;
}

/**
 * Keeps the screen ahead of the server: `toggle` changes the row at once, then saves.
 * `requestList` fills `memberships` through `_updateList`, `choices` holds what the user wants
 * while a save is running, and `onSettled` reloads the list once no save is left. `isVisible` must
 * be set for responses to be shown.
 */
export class GroupManager extends SubscriptionManager {
  readonly id = 'groupManager';
  readonly title = we.i18n.get('groupManager.title');
  protected readonly closeText = we.i18n.get('groupManager.close');
  protected readonly listClass = 'groups';
  protected readonly transition = 'slide-bottom';
  private scope: Scope = {};
  /**
   * Keyed by group ID. A listed group can have the value undefined, so use `has` to find out
   * whether it is listed.
   */
  private readonly memberships = new Map<string, Subscription | undefined>();
  /**
   * Counts groups being saved, not clicks: several clicks on one group during its save count once.
   */
  private changesInFlight = 0;
  /** The latest choice for each group whose membership is being saved. */
  private readonly choices = new Map<string, boolean>();
  /** Whether a change has been saved since the last reload. */
  private hasSaved = false;
  private listCall: ApiCall<unknown> | null = null;
  private searchTimer?: ReturnType<typeof setTimeout>;
  /**
   * Holds the React search field. It is kept so that `dispose` can unmount the field.
   */
  private searchRoot: HTMLElement | null = null;

  /**
   * The scope is replaced before the base class takes over, because list requests read it. This
   * also drops the session ID of an earlier `init`.
   */
  override show(data?: NavigationData): unknown {
    this.scope = { userID: we.authMgr.getUser()?.id, filter: data?.filter as object | undefined };
    return super.show(data);
  }

  /** For screens that embed the list with `getWidget(true)`. */
  init({ sessionID, user }: SessionInfo, options: { skipDiscoverProcessing?: boolean } = {}) {
    this.scope = { userID: user?.id, sessionID, ...options };
    // Set by hand because `show` is not involved here, and `requestList` discards responses while
    // this is false.
    this.isVisible = true;
    this._load();
  }

  /**
   * With `keepWidget`, the search field stays mounted along with the widget.
   */
  override dispose(keepWidget = false) {
    if (!keepWidget) safeUnmount(this.searchRoot);
    super.dispose(keepWidget);
  }

  isSearch(): boolean {
    return !!this.getSearchTerm();
  }

  _load() {
    this.showLoading();
    this.requestList();
  }

  /**
   * Each call restarts the delay, so fast typing leads to one request. The search field stays
   * enabled while the result loads, unlike in `_load`.
   */
  _onSearch() {
    clearTimeout(this.searchTimer);
    this.searchTimer = setTimeout(() => {
      this.showLoading({ disableSearch: false });
      this.requestList();
    }, SEARCH_DELAY);
  }

  _updateList(groups: Group[]) {
    this.memberships.clear();
    const rows = groups.flatMap((group, index) => {
      // A group that occurs twice gets one row. This relies on the map having been cleared above.
      if (this.memberships.has(group.id)) return [];
      const membership = readSubscription(group.rights);
      this.memberships.set(group.id, membership);
      const title = createTextEl('span', 'title', groupName(group, true));
      const row = renderRow(group.id, title, membership);
      row.classList.toggle('with-match', this.isSearch());
      markEnds(row, index, groups.length);
      return row;
    });
    const emptyText = we.i18n.get(
      this.isSearch() ? 'groupManager.blankslate.search' : 'groupManager.blankslate.default',
    );
    this.renderList(rows, emptyText);
  }

  /**
   * Updates the stored state and the row without contacting the server. `toggle` uses it both to
   * apply a choice and to take it back after a failure.
   */
  _subscribe(id: string, isMember: boolean) {
    const membership = this.memberships.get(id);
    if (membership) membership.subscribed = isMember;
    this.checkRows(id, isMember);
  }

  /** Groups determine the user's content and menu, so the session is reloaded. */
  _afterSave() {
    const sessionProcessing = !this.scope.skipDiscoverProcessing;
    // Public apps, visitors without a user and temporary users skip the session reload, but the
    // list below is still reloaded.
    if (!App.isPublic && we.authMgr.hasUser() && !we.authMgr.isTemporaryUser())
      we.api.discover(null, { sessionProcessing }).done(() => {
        // With `skipDiscoverProcessing`, the session is requested but feeds, pages and menu are
        // left alone.
        if (!sessionProcessing) return;
        invalidateFeeds();
        NavigationMgr.refreshAllPages();
        we.authMgr.refreshMenu();
      });
    if (this.isVisible) this._load();
  }

  /**
   * Shows the new state first and saves it afterwards. If the user joins and then leaves while
   * joining is still being saved, the second click just stores false in `choices`. When the first
   * request succeeds, true no longer matches, so a second request removes the user. A third click
   * would have restored true and made that request unnecessary.
   */
  protected toggle(id: string) {
    const { userID, sessionID } = this.scope;
    if (!userID) return;
    const isMember = !this.memberships.get(id)?.subscribed;
    this._subscribe(id, isMember);
    // A response requested before this change would revert it on screen.
    this.cancelListRequest();
    this.showSaving();
    // Must be read before the choice is stored, as the entry itself marks a running save.
    const isSaving = this.choices.has(id);
    this.choices.set(id, isMember);
    if (isSaving) return;

    this.changesInFlight += 1;
    // The choice is removed first, so that the next click on this group starts a new save.
    const settle = (isSaved: boolean) => {
      this.choices.delete(id);
      this.onSettled(isSaved);
    };
    // Requests for the same group must not overtake each other.
    const save = (isAdded: boolean) => {
      const send = isAdded ? we.api.addGroupUsers : we.api.removeGroupUsers;
      send(id, userID, { sessionID })
        .done(() => {
          // Set for each successful request, so the list is reloaded even if a follow-up request
          // for the same group fails.
          this.hasSaved = true;
          const choice = !!this.choices.get(id);
          if (choice === isAdded) settle(true);
          else save(choice);
        })
        .fail(error => {
          defaultOnError(error);
          // Returns the row to the state before the failed request, whatever was chosen in the
          // meantime.
          this._subscribe(id, !isAdded);
          settle(false);
        });
    };
    save(isMember);
  }

  protected renderSearch(box: HTMLElement): HTMLInputElement | null {
    // A plain element, because the field itself is a search landmark.
    this.searchRoot = domUtil.createEl('div', 'search-field-wrap', null, null, box);
    const field = createElement(SearchField, {
      className: 'search styledSearch',
      placeholder: we.i18n.get('groupManager.search.placeholder'),
      height: 44,
      onQuery: () => this._onSearch(),
    });
    mount(this.searchRoot, createElement(BaseProviders, null, field));
    return this.searchRoot.querySelector('input');
  }

  protected reset() {
    this.cancelListRequest();
    this.memberships.clear();
  }

  /**
   * Cancels the previous request, so an older search cannot overwrite the result of a newer one.
   * An empty search term is left out of the request.
   */
  private requestList() {
    this.cancelListRequest();
    const { filter, sessionID } = this.scope;
    const query = this.getSearchTerm();
    // The filter comes from the URL, so it must not override the session or the visibility.
    this.listCall = we.api
      .getGroups({ ...filter, public: true, sessionID, ...(query && { query }) })
      .done(list => {
        if (!this.isVisible) return;
        this._updateList(list?.data ?? []);
        this.hideLoading();
      })
      .fail(error => {
        // Cancelled requests also end up here and are no error for the user.
        if (!this.isVisible || isAborted(error)) return;
        defaultOnError(error);
        // With groups already listed or a search active, the list stays usable after the error
        // message. Otherwise there is nothing to show, so the failure view offers to load again.
        if (this.memberships.size || query) this.hideLoading();
        else this.showLoadFailure(() => this._load());
      });
  }

  /**
   * Also stops a search that is still waiting for its delay, which would otherwise send a request
   * of its own.
   */
  private cancelListRequest() {
    clearTimeout(this.searchTimer);
    this.listCall = we.api.abortCall(this.listCall);
  }

  /**
   * Waits until the last group is settled, so saving three groups at once leads to one message and
   * one reload.
   */
  private onSettled(isSaved: boolean) {
    this.changesInFlight -= 1;
    if (this.changesInFlight) return;
    if (this.isVisible) {
      this.hideSaving(isSaved);
      // On phones, signed-in users see the indicator in the header instead.
      if (isSaved && !(App.isMobile && we.authMgr.hasUser()))
        this.reportSuccess(we.i18n.get('groupManager.success'));
    }
    // Looks at the saves of all groups since the last reload, not just the last one. If one group
    // was saved and another failed, the session still has to be updated.
    if (!this.hasSaved) return;
    this.hasSaved = false;
    this._afterSave();
  }
}

export const groupManager = new GroupManager();

declare global {
  interface WeUi {
    groupManager?: GroupManager;
  }
}
export default zura.deploy('we.ui.groupManager', () => groupManager);
