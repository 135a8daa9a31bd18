/** A news post, in the older form. */
import { EmptyPage } from '../../navigation/pages/emptyPage';

export const legacyPostPage = new EmptyPage('post', 'post.title', true);
