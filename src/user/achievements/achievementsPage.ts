/** The user's points and achievements. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const achievementsPage = new EmptyPage('achievements', 'achievements.title');
