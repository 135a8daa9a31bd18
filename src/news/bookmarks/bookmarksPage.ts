/** What the user has bookmarked. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const bookmarksPage = new EmptyPage('bookmarks', 'bookmarks.title');
