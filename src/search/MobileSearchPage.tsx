/** The search on a phone: an overlay with the search field in its header. */
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import type { NavigationData } from '~/navigation/page';
import { ComponentPage } from '~/navigation/pages/ComponentPage';
import { Header } from '~/navigation/shell/header/Header';
import { AppProviders } from '~/ui/AppProviders';
import { classNames } from '~/ui/util/classNames';
import { MobileSearchInput } from './mobile/MobileSearchInput';
import { MobileSearchResults } from './mobile/MobileSearchResults';
import { SearchConstants } from './SearchConstants';
import './mobile/mobileSearch.css';

export class MobileSearchPage extends ComponentPage {
  readonly headerTitle = we.i18n.get('search.title');
  header: HTMLElement | null = null;
  override isOverlay = true;
  override overlayOpenMode = 'slide-bottom';
  private readonly inputContainer = domUtil.createEl('div', 'search-input-container');

  constructor() {
    super(SearchConstants.MOBILE_SEARCH_PAGE_ID);
    document.addEventListener('click', this.touchHandler);
  }

  /** The navigation makes this element the main landmark. */
  get scroller() {
    return this.widget?.querySelector<HTMLElement>('.scroller');
  }

  /** Closes the on-screen keyboard, unless the field itself was tapped. Its clear button is then already removed. */
  readonly touchHandler = ({ target }: { target: EventTarget | null }) => {
    const tapped = target as Node;
    if (!App.isMobile || !tapped.isConnected || this.inputContainer.contains(tapped)) return;
    this.header?.querySelector('input')?.blur();
    document.removeEventListener('click', this.touchHandler);
  };

  updateHeader() {
    mount(
      this.inputContainer,
      <AppProviders>
        <MobileSearchInput />
      </AppProviders>,
    );
    const type = App.isAndroid ? 'back' : App.isCompact ? 'right custom' : 'custom';
    const text = we.i18n.get(App.isAndroid ? 'back' : 'Search.cancel');
    this.header?.remove();
    this.header = new Header({
      type: 'search-header',
      asOverlay: true,
      bypassComponent: true,
      title: { dom: this.inputContainer },
      buttons: [{ type, text, action: event => this._onClose(event) }],
    }).getWidget();
    this.header.classList.add('visible', 'colored');
  }

  override initUI() {
    super.initUI();
    // This class makes the navigation open results above the overlay, so that Back returns to it.
    this.widget?.classList.add('searchResult');
    if (this.header) this.widget?.prepend(this.header);
  }

  override show(data?: NavigationData) {
    this.updateHeader();
    // An element outside the document, so that the page does not take the focus from the field.
    this.elementToFocus = document.createElement('div');
    return super.show(data);
  }

  render() {
    const hasTabs = FlagMgr.has(FeatureFlag.MOBILE_SEARCH_TABS_VIEW);
    return (
      <PageContentStyled
        className={classNames('page-content scrolling ally-focus-within', hasTabs && 'tabs')}
        onTouchStart={this.touchHandler}
      >
        <div className="scroller ally-focus-within" aria-live="polite">
          <MobileSearchResults hasTabs={hasTabs} />
        </div>
      </PageContentStyled>
    );
  }

  override dispose() {
    document.removeEventListener('click', this.touchHandler);
    safeUnmount(this.inputContainer);
    super.dispose();
  }
}

const PageContentStyled = styled.div`
  padding-bottom: var(--custom-safe-area-inset-bottom, 0px);
  background: var(--card);
`;
