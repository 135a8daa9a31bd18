/** Holds the place of a screen that is still to come: a page with its title, the usual header, and nothing else. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import uiUtil from '~/ui/util/ui';
import type { CloseOptions, NavigationData, Page } from '../page';
import { Header } from '../shell/header/Header';
import { closeOverlay, getOverlayTransition, getPageButtons } from './pageButtons';

export class EmptyPage implements Page {
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  isOverlay = false;
  menuItemID?: string;
  title = '';
  headerTitle = '';
  private headerRef?: Header;

  constructor(
    readonly id: string,
    private readonly titleKey: string,
    /** On a phone the screen always lies above the one before. */
    private readonly isSubPage = false,
  ) {}

  show(data: NavigationData = {}) {
    if (this.isOverlay && NavigationMgr.history.includes(this)) return;
    this.isOverlay = App.isMobile && (this.isSubPage || !!data.forceOverlay || data.asPage === false);
    this.menuItemID = data.menuItemID as string | undefined;
    this.title = titleFromMenu(data) || we.i18n.get(this.titleKey);
    this.headerTitle = this.title;
    this.dispose();
    return NavigationMgr.show(this);
  }

  getWidget(): HTMLElement {
    this.widget ??= this.build();
    return this.widget;
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) closeOverlay(this, event, options);
  }

  dispose() {
    this.widget?.remove();
    this.headerRef?.dispose();
    Object.assign(this, { headerRef: undefined, widget: null, header: null, content: null });
  }

  private build(): HTMLElement {
    const widget = domUtil.createEl('div', `page ${this.id} ${this.isOverlay ? getOverlayTransition() : ''}`);
    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    domUtil.createEl('div', 'scroller', null, null, this.content);

    const back = { text: we.i18n.get('back'), action: (event: Event) => this._onClose(event) };
    this.headerRef = new Header({
      title: { text: this.title },
      buttons: this.isOverlay ? [back] : App.isMobile ? getPageButtons() : [null],
      withLogo: !this.isOverlay,
      asOverlay: this.isOverlay,
    });
    this.header = this.headerRef.getWidget();
    if (App.isMobile) widget.prepend(this.header);
    return widget;
  }
}

function titleFromMenu({ menuItemID, installationID }: NavigationData): string | undefined {
  const { getMenuItem, getInstallation } = we.authMgr;
  const entry = getMenuItem(`${menuItemID}`) ?? getInstallation(`${installationID}`);
  const texts = we.i18n.getContent<{ title: string }>(entry?.config.localization);
  return uiUtil.decodeHTML(uiUtil.sanitize(texts?.title, 'flat'));
}
