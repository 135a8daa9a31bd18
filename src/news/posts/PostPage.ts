/** A news post. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const postPage = new EmptyPage('feed-post-page', 'feed-post-page.title', true);
