/** What the user has bookmarked. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const bookmarksPage = new EmptyPage('bookmarks', 'bookmarks.title');
