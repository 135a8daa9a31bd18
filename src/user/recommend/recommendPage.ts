/** Invites colleagues to use the app. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const recommendPage = new EmptyPage('recommend', 'recommend.title');
