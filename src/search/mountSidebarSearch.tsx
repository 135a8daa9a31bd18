/** The search field of a phone's side menu. It only opens the search screen, which has a field of its own. */
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import uiUtil from '~/ui/util/ui';
import { SearchField } from '~/ui/widgets/search/SearchField';
import { SearchWrapper } from './SearchWrapper';

/** The time (ms) until the search screen has opened. */
const FOCUS_DELAY = 500;

/** Returns the function that unmounts it. */
export function mountSidebarSearch(element: HTMLElement): () => void {
  let isOpening = false;
  // A tap triggers "focus" first and "click" after it.
  const openSearch = () => {
    if (isOpening) return;
    isOpening = true;
    import('./MobileSearchPage').then(
      ({ MobileSearchPage }) => {
        new MobileSearchPage().show();
        // The delay starts when the code has loaded, which can take longer on a slow connection.
        uiUtil.delayedFocus(() => {
          isOpening = false;
          return document.getElementById('app-search-input');
        }, FOCUS_DELAY);
      },
      error => {
        isOpening = false;
        reportLoadFailure(error);
      },
    );
  };
  mount(
    element,
    <BaseProviders>
      <SearchWrapper isLoggedIn={!!we.authMgr.getUser()}>
        <SearchField
          placeholder={we.i18n.get('search.placeholder', [we.i18n.get('app.title')])}
          height={32}
          onFocus={openSearch}
          onClick={openSearch}
        />
      </SearchWrapper>
    </BaseProviders>,
  );
  return () => void safeUnmount(element);
}
