/** The people who like something. */
import { EmptyPage } from '../../navigation/pages/emptyPage';

export const userList = new EmptyPage('userList', 'userList.likes.title', true);
