/** Chooses the groups that the user belongs to. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const groupManager = new EmptyPage('groupManager', 'groupManager.title');
