/** The results of a search on a desktop, at "/search/<query>". */
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { NavigationData } from '~/navigation/page';
import { ComponentPage } from '~/navigation/pages/ComponentPage';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { getRoutablePath } from '~/navigation/router/paths';
import type { Header } from '~/navigation/shell/header/Header';
import { QueryGuard } from './results/BlankPage';
import { SearchResultsDefaultView } from './results/SearchResultsDefaultView';
import { isTabsViewOn } from './results/Section';
import { DEFAULT_VIEW_REQUESTS, SearchConstants } from './SearchConstants';
import { SearchMultiClient } from './SearchMultiClient';
import { getSearchPath, parseSearchSegment } from './searchTerm';
import { SearchResultsTabsPanel } from './tabs/SearchResultsTabsPanel';

export class SearchResultsPage extends ComponentPage {
  /**
   * The term the page was opened with. Later edits in the tabs view change the address but not
   * this field.
   */
  readonly query: string;
  readonly title = we.i18n.get('search.title');
  header: HTMLElement | null = null;
  private headerRef?: Header;
  /**
   * Each page has its own client, so a new search aborts only a search of the same page, although
   * all clients share one `SearchApi`.
   */
  private readonly client = new SearchMultiClient(DEFAULT_VIEW_REQUESTS);

  /** `query` is the path segment, still percent-encoded. */
  constructor(query = '') {
    super(SearchConstants.SEARCH_RESULTS_PAGE_ID);
    // Both views get this parsed term, not the raw segment.
    this.query = parseSearchSegment(query);
  }

  /** The navigation makes this element the main landmark. */
  get scroller() {
    return this.widget?.querySelector<HTMLElement>('.scroller');
  }

  /**
   * A field rather than a method, so that every render hands the panel the same function.
   */
  readonly synchronizeQueryWithUrl = (query: string) => {
    // The debounced field may still report a change while the next page is loading.
    const isCurrent = getRoutablePath().split('/')[0] === 'search';
    // A path such as "search/ada" passes the check, while "profile/ada" is left alone. Otherwise a
    // late report would overwrite the address of the page that follows.
    if (!App.isMobile && isCurrent) NavigationMgr.replaceURL(getSearchPath(query));
  };

  /**
   * Runs on every `show`, so the header of the previous call is disposed of before its reference
   * is replaced.
   */
  updateHeader() {
    this.headerRef?.dispose();
    this.headerRef = createPageHeader(this.title, [null]);
    this.header = this.headerRef.getWidget();
  }

  /**
   * The header is built first, but focused only after the page is shown, because an element
   * outside the document cannot take the focus. If showing fails, the error goes to the caller and
   * the focus stays where it is.
   */
  override async show(data?: NavigationData) {
    this.updateHeader();
    await super.show(data);
    Accessibility.focusHeader(this.header);
  }

  render() {
    const { query, client } = this;
    // `client.search` and `client.abort` can be passed on without their object because they are
    // arrow functions. As ordinary methods they would lose `this`.
    return (
      <div className="page-content scrolling ally-focus-within">
        <Scroller className="scroller ally-focus-within">
          {isTabsViewOn() ? (
            <SearchResultsTabsPanel query={query} onQueryChange={this.synchronizeQueryWithUrl} />
          ) : (
            <QueryGuard query={query}>
              <SearchResultsDefaultView query={query} search={client.search} abortSearch={client.abort} />
            </QueryGuard>
          )}
        </Scroller>
      </div>
    );
  }

  /**
   * Disposes of the last header, which no further `show` will replace. There is none if the page
   * was never shown.
   */
  override dispose() {
    this.headerRef?.dispose();
    super.dispose();
  }
}

const Scroller = styled.div`
  max-width: calc(var(--reading-width) + 32px);
  margin: 0 auto;
  padding: 16px 16px 32px;
`;
