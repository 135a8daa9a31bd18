/** The list of the plain directory: people under letter headings, loaded while scrolling, or search results. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { EntityList, Id, User } from '~/foundation/server/records';
import { EndlessListPage } from '~/navigation/pages/EndlessListPage';
import { createAppLink, createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { getUserPic, name } from '~/ui/util/ui/people';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { LastVisit } from './list/LastVisit';
import { getInitial, getUserInfo } from './list/people';

/** Search results can wrap the user record in `_source`. */
type UserPage = EntityList<User & { _source?: User }> | null;

const PAGE_SIZE = 10;
/**
 * Kept at module level because the list that saves its pages is disposed on leaving, and a new
 * instance restores them.
 */
const lastVisit = new LastVisit<UserPage[]>();

interface Options {
  installationID: Id;
  /** Sent only with searches. */
  pending?: boolean;
  content: HTMLElement;
  scroller: HTMLElement;
}

/**
 * The base class drives the loading through requestPage, renderPage and hasMorePages. The fields
 * searchTerm and offset describe the next request, total decides whether there is one, pages holds
 * the raw answers shown so far, and letters maps each heading to its section in the DOM.
 */
export class NetworkList extends EndlessListPage<UserPage> {
  private offset = 0;
  private total = 0;
  private searchTerm = '';
  private pages: UserPage[] = [];
  private readonly letters = new Map<string, HTMLElement>();

  constructor(private readonly options: Options) {
    super();
    this.content = options.content;
    this.scroller = options.scroller;
  }

  /** Restarts with the first page. An empty term lists all people. */
  search(term: string) {
    // Pending requests and the scroll handler have to go before term and offset change. Otherwise
    // a late answer or a scroll event could add a page of the old term to the new list.
    this.abortRequests();
    this._removeScrollHandler();
    this.searchTerm = term;
    this.offset = 0;
    this._showLoading(this.scroller);
    this._loadFeed(true);
  }

  /** Call it before navigating to a profile. */
  keepPlace() {
    // Nothing is saved before the first page has arrived, so Back then leads to a normal load.
    if (this.pages.length) lastVisit.save(this.options.installationID, this.pages);
  }

  /** After Back from a profile, shows what was loaded before. Call it while the page is being opened. */
  restore(): boolean {
    const visit = lastVisit.find(this.options.installationID);
    if (!visit) return false;
    // Replaying the saved pages through renderPage also rebuilds offset and total. Three saved
    // pages leave an offset of 30, so scrolling on requests the fourth.
    for (const [index, page] of visit.list.entries()) this.renderPage(page, !index);
    // The router scrolls to the top while it replaces the page.
    const restoreScroll = () => {
      // Removes itself first, so that later navigations do not move the scroll position again.
      NavigationMgr.off('onNavigate', restoreScroll);
      // The list may have been disposed before the navigation finished; dispose has then cleared
      // the scroller, and the window must stay where it is.
      if (!this.scroller) return;
      window.scrollTo(0, visit.scrollY);
      this._addScrollHandler();
    };
    NavigationMgr.on('onNavigate', restoreScroll);
    return true;
  }

  /**
   * Replaces the picture, name and info inside the existing items. The items themselves, with
   * their links and their place in the list, remain.
   */
  updateUser(user: User) {
    for (const item of this.options.scroller.querySelectorAll<HTMLElement>('.user-item'))
      if (item.dataset.userId === user.id) item.replaceChildren(...renderUserContent(user));
  }

  /**
   * Clearing the scroller also tells callbacks that run later, such as the one waiting in restore,
   * that this list is gone.
   */
  dispose() {
    this.abortRequests();
    this._removeScrollHandler();
    this.scroller = null;
  }

  /** The shared skeleton has the shape of post cards. */
  override _showLoading(container?: Element | null) {
    super._showLoading(container);
    this.spinner?.wrapper.classList.remove('list-skeleton');
  }

  _onError(error: ApiError) {
    if (isAborted(error)) return;
    // The offset grows when a page is rendered, so 0 means that the first page failed and there is
    // nothing to keep: a message with a retry for the same term takes the place of the list. Later
    // failures leave the loaded people visible.
    if (this.offset) defaultOnError(error);
    else this.replaceList(createBlankSlate(we.i18n.get('network.error'), () => this.search(this.searchTerm)));
  }

  protected requestPage() {
    const { installationID, pending } = this.options;
    const params = { limit: PAGE_SIZE, offset: this.offset, enabled: true };
    // The term decides between two endpoints. Both get the same paging parameters, but the query
    // and the pending option go to the search alone.
    return this.searchTerm
      ? we.api.search.installationUsers(installationID, { ...params, query: this.searchTerm, pending })
      : we.api.getInstallationUsers(installationID, params);
  }

  protected renderPage(page: UserPage, isFirst: boolean) {
    const entries = page?.data ?? [];
    // A first page starts the record of pages anew, just as it empties the list, so that keepPlace
    // saves exactly what is on display.
    this.pages = isFirst ? [page] : [...this.pages, page];
    if (isFirst) this.replaceList();
    if (isFirst && !entries.length)
      this.replaceList(
        createBlankSlate(we.i18n.get(this.searchTerm ? 'network.blank-slate.search' : 'network.blank-slate')),
      );
    // An empty page sets the total to 0 and thereby ends the loading, even if the server reports
    // more people. Otherwise, with a total of 25, the offsets 10 and 20 lead to further requests
    // and 30 does not.
    this.total = entries.length ? (page?.total ?? 0) : 0;
    this.offset += PAGE_SIZE;

    const me = we.authMgr.getUser();
    // Unwraps search results first, then swaps the signed-in user's entry for the session's own
    // record, so that this item shows the same data as the rest of the app.
    const users = entries.map(entry => entry._source ?? entry).map(user => (user.id === me?.id ? me : user));
    const getLetter = (user: User) => getInitial(user.lastName) ?? '?';
    // Sorts by letter only. The sort is stable, so people with the same letter keep the order of
    // the server. It covers this page alone; letters known from earlier pages continue in their
    // existing sections.
    users.sort((one, other) => getLetter(one).localeCompare(getLetter(other)));
    for (const user of users) this.getSection(getLetter(user)).append(renderUserItem(user));
  }

  protected hasMorePages() {
    return this.total > this.offset;
  }

  /**
   * Map and DOM are emptied together. A letter left in the map would send new people into a
   * section that is no longer on the page.
   */
  private replaceList(...nodes: Node[]) {
    this.letters.clear();
    this.scroller?.replaceChildren(...nodes);
  }

  private getSection(letter: string): HTMLElement {
    const known = this.letters.get(letter);
    if (known) return known;
    const section = domUtil.createEl('section', '', null, { 'data-letter': 'letter' }, this.options.scroller);
    section.append(createTextEl('h2', '', letter));
    this.letters.set(letter, section);
    return section;
  }
}

/**
 * With profiles disabled the item is a plain div, which the click handler of the page for links
 * with this class does not match.
 */
function renderUserItem(user: User): HTMLElement {
  const item = App.getWhitelabelOption('disableProfile')
    ? domUtil.createEl('div')
    : createAppLink(`/profile/${user.id}`, 'clickable');
  item.classList.add('user-item');
  item.dataset.userId = user.id;
  item.append(...renderUserContent(user));
  return item;
}

/**
 * Used for new items and for updateUser, so both produce the same content. The picture size
 * depends on the compact layout at the time of the call.
 */
function renderUserContent(user: User): HTMLElement[] {
  const info = getUserInfo(user);
  const box = domUtil.createEl('div', info ? 'user-box with-info' : 'user-box');
  box.append(
    createTextEl('h3', '', name(user, '-', { wrapParameter: true })),
    info && createTextEl('p', '', info),
  );
  return [getUserPic(user, App.isCompact ? 65 : 80), box];
}
