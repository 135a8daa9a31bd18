/** The posts of one channel. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const archivePage = new EmptyPage('archive', 'archive.title');
