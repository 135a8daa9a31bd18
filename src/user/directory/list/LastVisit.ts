/** On desktops a profile replaces the directory. This restores the list and its scroll position after Back. */
import { App } from '~/foundation/app/App';
import { browserHistory } from '~/navigation/router/history';

export class LastVisit<List> {
  private visit?: { stamp: number; key: string; list: List; scrollY: number };

  /** Marks the current history entry, so that the list is restored only when the user returns to it. */
  save(key: string, list: List) {
    if (App.isMobile) return;
    this.visit = { stamp: Date.now(), key, list, scrollY: window.scrollY };
    browserHistory.replace({ ...browserHistory.state.data, directoryVisit: this.visit.stamp }, location.href);
  }

  find(key: string) {
    const { visit } = this;
    const isReturn = visit?.key === key && visit.stamp === browserHistory.state.data?.directoryVisit;
    return isReturn ? visit : undefined;
  }
}
