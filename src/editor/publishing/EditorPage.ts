/** Writes posts and pages. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const editorPage = new EmptyPage('editor', 'post.admin-link.long', true);
