/** Lets users choose the channels to follow. Saves the whole selection shortly after the last change. */
import { App } from '~/foundation/app/App';
import { Deferred } from '~/foundation/app/Deferred';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { ClientErrorType } from '~/foundation/server/api/ApiError';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { diffArrays } from '~/ui/util/common';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Growl } from '~/ui/widgets/growl/Growl';
import { changeFollowedChannels } from '../feed/feedScope';
import { invalidateFeeds } from '../queries/cachePosts';
import { SubscriptionManager } from '../subscriptions/SubscriptionManager';
import { ChannelTree } from './ChannelTree';
import { renderChannelTree, setFolderOpen } from './renderChannelTree';
import '~/ui/widgets/search/search.css';

/**
 * In milliseconds. Each toggle restarts the wait, so toggles at 0 ms and 200 ms lead to one save,
 * at 500 ms.
 */
const SAVE_DELAY = 300;
const HIGHLIGHT_DURATION = 1000;

/**
 * A toggle changes the tree and its rows at once, then starts a timer that ends in _onSave. Saves
 * are chained on saveCall, so they reach the server one after another. The tree object also marks
 * one session of the manager: reset() replaces it, and callbacks of older saves compare it to find
 * out whether their list is still on screen.
 */
export class ChannelManager extends SubscriptionManager {
  readonly id = 'channelManager';
  readonly title = we.i18n.get('channelManager.title');
  protected readonly closeText = we.i18n.get('channelManager.close');
  protected readonly listClass = 'channels';
  protected readonly transition = getOverlayTransition();
  private tree = new ChannelTree();
  /** The selection that is restored if saving fails: the one loaded, or last saved. */
  private savedIDs: string[] = [];
  private loadCall: ApiCall<unknown> | null = null;
  private saveCall: ApiCall<unknown> | null = null;
  /** Identifies the latest save. Older ones that have not started yet are skipped. */
  private lastSave = {};
  private saveTimer?: ReturnType<typeof setTimeout>;

  _load() {
    this.showLoading();
    this.loadCall = we.api
      .getChannelStructure()
      .done(nodes => {
        // The manager may have been closed while the request was running. The late answer must
        // then not fill the tree.
        if (!this.isVisible) return;
        this.tree = new ChannelTree(nodes ?? []);
        // Users who have never made a choice follow all channels.
        if (!this.tree.getSubscribedIDs().length) this.tree.subscribeAll();
        // Read after subscribeAll, so that for a user without a choice a failed save goes back to
        // the full selection and not to an empty one.
        this.savedIDs = this.tree.getSubscribedIDs();
        this._updateList();
        this.hideLoading();
      })
      .fail(error => {
        if (!this.isVisible) return;
        defaultOnError(error);
        this.showLoadFailure(() => this._load());
      });
  }

  /**
   * Builds the whole list anew from the tree, on loading and on each search input. Folders that
   * the user opened by hand are closed again when there is no search term.
   */
  _updateList() {
    const term = this.getSearchTerm();
    const emptyText = we.i18n.get(
      term ? 'channelManager.blankslate.search' : 'channelManager.blankslate.default',
    );
    this.renderList(renderChannelTree(this.tree, term), emptyText);
  }

  /**
   * A click on a folder's arrow opens or closes it and goes no further. Other clicks go to the
   * base class first. If it does not handle them, the arrow of the clicked row, if there is one,
   * is highlighted for a second to show where to click.
   */
  override _onClick(event: Event): boolean {
    const target = event.target instanceof Element ? event.target : null;
    const toggle = target?.closest('.item')?.querySelector('.toggle');
    const folder = toggle?.closest('.folder');
    if (folder && toggle?.contains(target)) {
      setFolderOpen(folder, folder.classList.contains('closed'));
      this.dialog?.recalcPos();
      return false;
    }
    if (super._onClick(event)) return true;
    toggle?.classList.add('highlighted');
    setTimeout(() => toggle?.classList.remove('highlighted'), HIGHLIGHT_DURATION);
    return false;
  }

  /**
   * Ignores unknown ids and forced subscriptions. The rows are updated by id because a channel can
   * be in several folders. Also used to undo a failed save.
   */
  _subscribe(id: string, isSubscribed: boolean) {
    const subscription = this.tree.subscriptions.get(id);
    if (!subscription || subscription.forcedSubscription) return;
    subscription.subscribed = isSubscribed;
    this.checkRows(id, isSubscribed);
  }

  /**
   * Runs when the timer ends, or earlier if the feed is refreshed or the manager is reset.
   * Clearing saveTimer tells those two callers that no change is waiting any more.
   */
  _onSave() {
    clearTimeout(this.saveTimer);
    this.saveTimer = undefined;
    const { tree } = this;
    const ids = tree.getSubscribedIDs();
    // An empty selection is not sent. The user gets a message, and savedIDs keeps the last valid
    // selection.
    if (!ids.length) {
      new Growl(we.i18n.get('channelManager.no-subscriptions'));
      return;
    }
    // A new object is equal to nothing but itself, so it serves as a unique token. If save A is
    // running while B and C are queued, B finds C's token when its turn comes and rejects as
    // aborted, and then C is sent.
    const attempt = {};
    this.lastSave = attempt;
    const isLast = () => this.lastSave === attempt;
    const isShown = () => this.isVisible && this.tree === tree;
    if (isShown()) this.showSaving();
    // Each request contains the whole selection, so an older one must not arrive after a newer one.
    const send = () =>
      isLast()
        ? we.api.updateUserSubscriptions(null, ids)
        : new Deferred<unknown, ApiError>().reject({ type: ClientErrorType.aborted });
    // The same function handles success and failure, so a failed or skipped save does not block
    // the next one.
    this.saveCall = (this.saveCall ?? Deferred.when()).then(send, send) as ApiCall<unknown>;
    this.saveCall
      .done(() => {
        // Done for older saves too: if a newer one then fails, the list goes back to what the
        // server last accepted.
        if (isShown()) this.savedIDs = ids;
        changeFollowedChannels();
        if (!isLast()) return;
        if (isShown()) {
          this.hideSaving(true);
          if (!App.isMobile) this.reportSuccess(we.i18n.get('channelManager.success'));
        }
        invalidateFeeds();
        // On phones the feed is refreshed when the manager closes, except after a swipe.
        if (!App.isMobile || !isShown()) NavigationMgr.refreshTopMostPage('feed');
        NavigationMgr.updateSidebarChannelLists();
      })
      .fail(error => {
        if (!isLast()) return;
        defaultOnError(error);
        if (!isShown()) return;
        this.hideSaving(false);
        // Channels that were in the saved selection are switched on again, others off. With b
        // saved and c just added, c is switched off.
        for (const id of diffArrays(this.savedIDs, ids)) this._subscribe(id, this.savedIDs.includes(id));
      });
  }

  /** Waits until the changes are saved: a refresh during a running reload would be ignored. */
  protected override refreshFeed() {
    // A change still waiting for its timer is sent first, which also sets the saveCall that the
    // next line waits for.
    if (this.saveTimer) this._onSave();
    if (this.saveCall) this.saveCall.always(() => super.refreshFeed());
    else super.refreshFeed();
  }

  protected toggle(id: string) {
    this._subscribe(id, !this.tree.subscriptions.get(id)?.subscribed);
    clearTimeout(this.saveTimer);
    this.saveTimer = setTimeout(() => this._onSave(), SAVE_DELAY);
  }

  protected renderSearch(box: HTMLElement): HTMLInputElement {
    const placeholder = we.i18n.get('channelManager.search.placeholder');
    const group = domUtil.createEl(
      'div',
      'input-group with-icon search',
      null,
      { role: 'search', 'aria-label': placeholder },
      box,
    );
    const input = domUtil.createEl(
      'input',
      null,
      null,
      { type: 'search', placeholder, 'aria-label': placeholder },
      group,
    );
    input.addEventListener('input', () => this._updateList());
    return input;
  }

  protected reset() {
    // Must come before the tree is replaced, since _onSave reads the selection from it. The save
    // then finishes in the background without touching the list.
    if (this.saveTimer) this._onSave();
    this.loadCall = we.api.abortCall(this.loadCall);
    this.tree = new ChannelTree();
  }
}

export const channelManager = new ChannelManager();

declare global {
  interface WeUi {
    channelManager?: ChannelManager;
  }
}
export default zura.deploy('we.ui.channelManager', () => channelManager);
