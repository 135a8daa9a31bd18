/** `we.ui.nav.sidebar`: the administration's left column, whose entries are added by the pages. */
import { domUtil } from '~/foundation/app/domUtil';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import { zura } from '~/foundation/app/zura';
import uiUtil from '~/ui/util/ui';
import { getShellParts } from '../router/shellParts';

/** Entries whose id differs from that of their page. */
const aliases: Record<string, string> = {
  'users-group': 'users-groups',
  styling: 'theme',
  'legal-editor': 'legal',
  'admin-thirdpartywidget': 'widgets',
};

const root = document.documentElement;

/**
 * Does nothing if the shell has no admin header or the header lacks this method.
 */
function setSidebarHeader(header?: HTMLElement) {
  const { adminHeader } = getShellParts() as {
    adminHeader?: { setSidebarHeader?(header?: HTMLElement): void };
  };
  adminHeader?.setSidebarHeader?.(header);
}

class AdminSidebar {
  readonly id = 'sidebar';
  widget?: HTMLElement;
  selectedEl?: HTMLElement;

  constructor() {
    // Without a widget no listeners are registered, and `show` and `hide` return at once.
    if (we.minimalUI) return;
    this.widget = domUtil.createEl('div', null, null, { id: this.id });
    uiUtil.wrapperEl.before(this.widget);
    // One listener on the container serves all links, including those that `show` adds later.
    domUtil.on(this.widget, 'click', 'a', event => this._onClick(event));
    NavigationMgr.on('onNavigate', event => this._setSelection(event));
  }

  show(header: HTMLElement | undefined, content: HTMLElement) {
    if (!this.widget) return;
    // Content is added to what is already there; only `hide` empties the sidebar.
    this.widget.append(content);
    this.widget.style.display = 'block';
    root.classList.add('with-sidebar');
    setSidebarHeader(header);
    // The navigation event for the current page may have passed before its entries were added, so
    // the selection is made here as well. It must follow the append, since an empty sidebar
    // ignores it.
    this._setSelection({ page: NavigationMgr.page });
  }

  hide() {
    if (!this.widget) return;
    this.widget.replaceChildren();
    this.widget.style.display = '';
    // Also drops the reference to an entry that is no longer in the document.
    this.select(undefined);
    root.classList.remove('with-sidebar');
    setSidebarHeader();
  }

  _setSelection({ page }: { page?: StackEntry | null }) {
    // In these cases the selection stays as it is. A page that merely has no matching entry clears
    // it instead.
    if (!this.widget?.firstChild || !page || page.id === 'plugin-news') return;
    // The page "styling", for example, selects the entry whose `data-page-id` is "theme". Ids
    // without an alias are used unchanged.
    const name = aliases[page.id ?? ''] ?? page.id;
    const entries = this.widget.querySelectorAll<HTMLElement>('[data-page-id]');
    this.select([...entries].find(({ dataset }) => dataset.pageId === name));
  }

  _onClick(event: Event) {
    // The click may hit an element inside the link, so the link is looked up from there. Without
    // an `href` the browser's default action is kept.
    const href = domUtil.closest(event.target as Element, 'a')?.getAttribute('href');
    if (!href) return;
    event.preventDefault();
    NavigationMgr.goTo(href);
  }

  private select(entry?: HTMLElement) {
    // Removing the class before adding it keeps the mark when the same entry is selected again.
    this.selectedEl?.classList.remove('selected');
    entry?.classList.add('selected');
    this.selectedEl = entry;
  }
}

export const adminSidebar = new AdminSidebar();

zura.deploy('we.ui.nav.sidebar', () => adminSidebar);
