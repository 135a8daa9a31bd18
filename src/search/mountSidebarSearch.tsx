/** The search field of a phone's side menu. It only opens the search screen, which has a field of its own. */
import { App } from '~/foundation/app/App';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import uiUtil from '~/ui/util/ui';
import { SearchField } from '~/ui/widgets/search/SearchField';
import { SearchWrapper } from './SearchWrapper';

/** The time (ms) until the search screen has opened. */
const FOCUS_DELAY = 500;

/** For what was typed while the code of the search screen was loading. */
function moveText(from: HTMLInputElement | null, to: HTMLInputElement | null) {
  const text = from?.value;
  if (!text || !to) return;
  to.setRangeText(text, to.value.length, to.value.length, 'end');
  from.setRangeText('', 0, text.length);
  for (const field of [from, to]) field.dispatchEvent(new Event('input', { bubbles: true }));
}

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
        const getField = () => document.querySelector<HTMLInputElement>('#app-search-input');
        const continueTyping = () => {
          moveText(element.querySelector('input'), getField());
          // Without a focused field, Android drops what is typed. iOS would scroll to the field, which is still moving.
          if (App.isAndroid) getField()?.focus({ preventScroll: true });
        };
        continueTyping();
        // If the code was loaded before, the rest of the tap has taken the focus back.
        setTimeout(continueTyping);
        // The delay starts when the code has loaded, which can take longer on a slow connection.
        uiUtil.delayedFocus(() => {
          isOpening = false;
          return getField();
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
