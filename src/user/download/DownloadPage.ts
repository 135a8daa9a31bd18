/** Where the phone app can be had. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const downloadPage = new EmptyPage('download', 'download.title');
