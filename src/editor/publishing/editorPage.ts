/** Writes posts and pages. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const editorPage = new EmptyPage('editor', 'post.admin-link.long', true);
