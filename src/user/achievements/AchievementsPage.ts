/** The user's points and achievements. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const achievementsPage = new EmptyPage('achievements', 'achievements.title');
