/** The search: a results page on desktops, a search screen on phones. */
import { App } from '~/foundation/app/App';
import uiUtil from '~/ui/util/ui';
import type { RuleGroup } from './Visit';

export const searchRules: RuleGroup = async ({ segments: [first, searchString], show }) => {
  if (first === 'search' && !App.isMobile) {
    const { SearchResultsPage } = await import('~/search/SearchResultsPage');
    // The page and the address get the sanitized text, the navigation data the one from the URL.
    const query = uiUtil.sanitize(searchString);
    return show(new SearchResultsPage(query), { searchString }, `/search/${query}`);
  }
  // If the search screen is already open, or the device does not fit the path, the later rules
  // decide.
  if (first === 'search-mobile' && App.isMobile && NavigationMgr.getPage()?.id !== 'search-page-mobile') {
    const { MobileSearchPage } = await import('~/search/MobileSearchPage');
    return show(new MobileSearchPage());
  }
  return false;
};
