/** `trovane.ui.lock`: covers the whole app while the branch requires a screen lock and the phone has none. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { Page } from '~/navigation/page';
import { Header } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import './lock.css';

const { createEl } = domUtil;

export class LockPage implements Page {
  readonly id = 'lock';
  title = '';
  headerTitle = '';
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  private headerRef?: Header;

  show() {
    if (!App.isNative) return;
    we._appLocked = false;
    this.title = this.headerTitle = we.i18n.get('lock.title');
    // These would be above the overlay.
    NavigationMgr.hideAllDialogs({ noAnimations: true });
    globalThis.pswp?.close();
    NavigationMgr.showOverlay(this);
  }

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  dispose() {
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = null;
  }

  /** There is no close button: the app reloads once the phone has a screen lock. */
  _initUI(): HTMLElement {
    const widget = createEl('div', 'page lock');
    this.headerRef = new Header({
      title: { text: this.title },
      buttons: [null],
      withLogo: App.isIOS,
      asOverlay: true,
    });
    this.header = this.headerRef.getWidget();
    widget.append(this.header);
    this.content = createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = createEl('div', 'scroller', null, null, this.content);
    this.renderHints(this.scroller);
    return widget;
  }

  private renderHints(parent: HTMLElement) {
    const { get } = we.i18n;
    const icon = createEl('div', 'icon-container', null, null, parent);
    createTextEl('span', 'we-icon', IconChar.locked, { 'aria-hidden': 'true' }, icon);
    createEl('h1', 'hint hint-title', get('lock.hint.title'), null, parent);
    const description = we.i18n.getMarkup('lock.hint.description', [get('app.title')]);
    createEl('div', 'hint hint-description', description, null, parent);
    if (App.isIOS) createEl('p', 'hint hint-settings', get('lock.hint.ios-settings'), null, parent);
    if (!App.isAndroid) return;
    const actions = createEl('div', 'actions', null, null, parent);
    const button = createEl(
      'button',
      'action-goto-settings clickable light',
      null,
      { type: 'button' },
      actions,
    );
    button.textContent = get('lock.action.goto-settings');
    button.addEventListener('click', () => {
      NativeBridge.openPasscodeSettings().catch(uiUtil.defaultOnError);
    });
  }
}

export const lockPage = new LockPage();

declare global {
  interface TrovaneUi {
    lock?: LockPage;
  }
}
zura.deploy('trovane.ui.lock', () => lockPage);
