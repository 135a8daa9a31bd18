/** Feedback to the makers of the app. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const feedbackPage = new EmptyPage('settings-feedback', 'settings.feedback', true);
