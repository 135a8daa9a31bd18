/** Feedback to the makers of the app. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const feedbackPage = new EmptyPage('settings-feedback', 'settings.feedback', true);
