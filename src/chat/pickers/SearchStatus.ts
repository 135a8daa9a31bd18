/** The line below the member picker's results: a spinner while loading, or a hint that there are more. */
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon } from '~/ui/util/elements';
import { Spinner } from '~/ui/widgets/spinner/Spinner';

export class SearchStatus {
  readonly widget = domUtil.createEl('div', 'search-status');

  showLoading() {
    if (this.widget.matches('.status-loading')) return;
    this.clear('status-loading');
    new Spinner({ parent: this.widget });
  }

  showHasMore(term: string) {
    this.clear('status-has-more');
    const text = we.i18n.get(term ? 'autocomplete.has-more.search' : 'autocomplete.has-more');
    this.widget.append(createIcon(IconChar.more), text);
  }

  clear(state = '') {
    this.widget.className = `search-status ${state}`.trim();
    this.widget.replaceChildren();
  }
}
