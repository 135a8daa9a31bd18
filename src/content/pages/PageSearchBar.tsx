/** Highlights the search term in a hand-built page that was opened from the search results. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { getQueryParam } from '~/foundation/state/links/queryParams';
import { BaseProviders } from '~/ui/BaseProviders';
import { lazyComponent } from '~/ui/lazyComponent';
import { environment } from '~/ui/util/ui/environment';

const OnPageSearch = lazyComponent(async () => (await import('~/search/OnPageSearch')).OnPageSearch);

export const isPageSearchOn = () => FlagMgr.has(FeatureFlag.ON_PAGE_SEARCH);

export class PageSearchBar {
  private readonly container: HTMLElement;
  private pageRoot: HTMLElement | null = null;
  private offQueryUpdate?: () => void;

  /** On phones the bar is part of the page, on desktops it is above all pages. */
  constructor(
    page: HTMLElement,
    private searchTerm: string,
  ) {
    const parent = App.isMobile ? page : environment.wrapperEl;
    this.container = domUtil.createEl('div', 'page-search-container', null, null, parent);
  }

  /** Call it after each rendering of the page's text. */
  start(pageRoot: HTMLElement) {
    this.pageRoot = pageRoot;
    this.offQueryUpdate?.();
    this.offQueryUpdate = NavigationMgr.on('queryupdate', query => {
      this.searchTerm = getQueryParam('search', query || '?') ?? '';
      this.renderContent();
    });
    this.renderContent();
  }

  dispose() {
    this.offQueryUpdate?.();
    this.pageRoot = null;
    safeUnmount(this.container);
    this.container.remove();
  }

  private renderContent() {
    mount(
      this.container,
      <BaseProviders>
        <OnPageSearch searchTerm={this.searchTerm} pageRootRef={{ current: this.pageRoot }} />
      </BaseProviders>,
    );
  }
}
