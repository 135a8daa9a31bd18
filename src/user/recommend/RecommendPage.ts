/** Invites colleagues to use the app. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const recommendPage = new EmptyPage('recommend', 'recommend.title');
