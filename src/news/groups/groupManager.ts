/** Chooses the groups that the user belongs to. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const groupManager = new EmptyPage('groupManager', 'groupManager.title');
