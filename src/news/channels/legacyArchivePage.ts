/** The posts of one channel, in the older form. */
import { EmptyPage } from '../../navigation/pages/emptyPage';

export const legacyArchivePage = new EmptyPage('archive', 'archive.title');
