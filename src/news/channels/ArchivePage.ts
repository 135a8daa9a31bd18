/** The posts of one channel. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const archivePage = new EmptyPage('archive', 'archive.title');
