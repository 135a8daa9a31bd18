/** Where the phone app can be had. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const downloadPage = new EmptyPage('download', 'download.title');
