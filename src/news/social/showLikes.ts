/** Opens the list of people who like a post or a comment: a page on phones, a dialog on desktops. */
import { App } from '~/foundation/app/App';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { Id } from '~/foundation/server/records';
import { loadUserList } from '~/navigation/routes/postPages';

export function showLikes(type: 'likes' | 'commentLikes', id: Id, path: string) {
  if (App.isMobile) NavigationMgr.goTo(path, { preventRouterNavigation: true });
  else loadUserList().then(({ userList }) => userList.show({ postID: id, type }), reportLoadFailure);
}
