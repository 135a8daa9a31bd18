/** Stands at addresses below "/external", which lie on the app's web address and do not belong to the app. */
import { EmptyPage } from '../pages/emptyPage';

export const externalPage = new EmptyPage('external', 'feed.error');
