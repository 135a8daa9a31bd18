/** `trovane.ui.nav.toolbar`: the bar at the bottom of phones, with the menu entries chosen by the branch. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import type { MenuItem } from '~/foundation/server/records';
import uiUtil from '~/ui/util/ui';
import { ToolbarItem } from './ToolbarItem';
import './toolbar.css';

const MAX_ITEMS = 5;
const root = document.documentElement;

class Toolbar {
  readonly id = 'toolbar';
  widget?: HTMLElement;
  _items: MenuItem[] = [];
  /** While true, the bar is not shown or hidden automatically. */
  renderingDisabled = false;
  private links: ToolbarItem[] = [];

  constructor() {
    we.authMgr.on('menuChanged', items => this.refresh(items));
    // The menu may have been loaded before this module.
    if (we.authMgr.getMenu()) this.refresh(we.authMgr.getMenu());
  }

  init() {
    if (!App.isMobile) return;
    if (App.isNative) {
      const runtime = getRuntimeAdapter();
      runtime.addListener('keyboardWillShow', () => !this.renderingDisabled && this.hide());
      runtime.addListener('keyboardWillHide', () => !this.renderingDisabled && this.show());
    }
    this.refresh(we.authMgr.getMenu());
  }

  refresh(items?: MenuItem[]) {
    this._items = this._limitItems(this._sortItems(this._filterItems(items)));
    this.render();
  }

  _filterItems(items: MenuItem[] = []): MenuItem[] {
    return items.filter(({ config }) => config?.showInToolbar === true);
  }

  _sortItems(items: MenuItem[]): MenuItem[] {
    const positionOf = ({ config }: MenuItem) => Number.parseInt(`${config.toolbarPosition ?? 0}`, 10) || 0;
    return [...items].sort((first, second) => positionOf(first) - positionOf(second));
  }

  _limitItems(items: MenuItem[]): MenuItem[] {
    return items.slice(0, MAX_ITEMS);
  }

  render() {
    for (const link of this.links) link.dispose();
    this.links = [];
    if (!this._items.length) return this.hide();
    this.widget ??= this.createWidget();
    if (!this.renderingDisabled) this.show();
    this.links = this._items.map(item => new ToolbarItem(item));
    this.widget.append(...this.links.flatMap(({ widget }) => widget ?? []));
  }

  show() {
    if (this.shouldShow()) root.classList.add('with-toolbar');
  }

  hide() {
    root.classList.remove('with-toolbar');
  }

  hasContent(): boolean {
    return this._filterItems(we.authMgr.getMenu()).length > 0;
  }

  shouldShow(): boolean {
    const isForUsers = !!we.authMgr.getUser() && FlagMgr.has(FeatureFlag.PREVIEW_CLIENT_TOOLBAR);
    const isForVisitors = App.isPublic && FlagMgr.has(FeatureFlag.PREVIEW_CLIENT_TOOLBAR_PUBLIC);
    return this.hasContent() && (isForUsers || isForVisitors);
  }

  disableRendering() {
    this.renderingDisabled = true;
  }

  enableRendering() {
    this.renderingDisabled = false;
  }

  private createWidget(): HTMLElement {
    const landmark = domUtil.createEl('nav', null, null, { 'aria-label': we.i18n.get('menu.title') });
    uiUtil.wrapperEl.append(landmark);
    return domUtil.createEl('menu', null, null, { id: this.id, role: 'none' }, landmark);
  }
}

export const toolbar = new Toolbar();

declare global {
  interface TrovaneUiNav {
    toolbar?: Toolbar;
  }
}
zura.deploy('trovane.ui.nav.toolbar', () => toolbar);
