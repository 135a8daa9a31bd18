/** On a desktop a profile replaces the directory. Back then returns to the same place in the same list. */
import { App } from '~/foundation/app/App';
import { browserHistory } from '~/navigation/router/history';

export class LastVisit<List> {
  private visit?: { stamp: number; key: string; list: List; scrollY: number };

  /** Marks the current history entry, so that only a return to it finds the list. */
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
