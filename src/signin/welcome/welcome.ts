/**
 * `we.ui.welcome`: shows the branch's welcome pages to new users, in a dialog on desktops and full screen on phones.
 * Once closed, they are shown only on request.
 */
import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { whenTypingPauses } from '~/foundation/runtime/userActivity';
import { safeUnmount } from '~/foundation/state/dom/mount';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import { Header, type HeaderButtonSpec } from '~/navigation/shell/header/Header';
import { Button } from '~/ui/widgets/controls/Button';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { loadRichText, type RenderRichText } from '../renderRichText';
import { createTutorialPage, getTutorialText, type TutorialPart } from './tutorialPage';
import { createTutorialSlider, type TutorialSlider } from './tutorialSlider';
import './welcome.css';

const dialogFade = 300;

export class Welcome implements Page {
  readonly id = 'welcome';
  readonly title = we.i18n.get('welcome.title');
  readonly headerTitle = this.title;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  /** Contains the pages. */
  content: HTMLElement | null = null;
  dialog?: Dialog;
  asOverlay = false;
  _headerRef?: Header;
  _pages: TutorialPart[] = [];
  _slider?: TutorialSlider;
  /** Shows the next page; closes the tutorial on the last one. */
  _doneBtn?: HTMLElement | null;
  _cancelBtn?: HTMLElement | null;
  private renderRichText?: RenderRichText;
  private texts: HTMLElement[] = [];

  /** Without `request`, the pages are shown only to users who have not closed them yet. */
  async show(request?: boolean | NavigationData) {
    const { tutorialActive, tutorialParts } = we.authMgr.getBranchConfig() ?? {};
    if (!tutorialActive || !(request || we.authMgr.getUserConfig('tutorialActive'))) return;
    this.renderRichText ??= await loadRichText();
    if (!request) {
      await whenTypingPauses();
      // The user may have opened and closed them meanwhile.
      if (!we.authMgr.getUserConfig('tutorialActive')) return;
    }
    // Waits until the current page transition has ended.
    for (let tries = 0; tries < 4 && NavigationMgr.isTransitioning; tries += 1)
      await new Promise(resolve => setTimeout(resolve, 200));
    if (this.widget) return;

    this.asOverlay = App.isMobile || (typeof request === 'object' && !!request.forceOverlay);
    this._pages = tutorialParts?.length ? tutorialParts : [{ contents: {} }];
    if (this.asOverlay) NavigationMgr.showOverlay(this);
    else this.showDialog(!request);
    this._renderPages();
  }

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  dispose() {
    this._slider?.destroy();
    this.texts.forEach(safeUnmount);
    this._headerRef?.dispose();
    this.widget?.remove();
    Object.assign(this, { widget: null, header: null, content: null, texts: [] });
    Object.assign(this, {
      dialog: undefined,
      _slider: undefined,
      _doneBtn: undefined,
      _cancelBtn: undefined,
    });
  }

  _initUI(): HTMLElement {
    const skip = App.isNative ? ' skip-transition' : '';
    if (!this.asOverlay) {
      this.content = domUtil.createEl('div', `welcome${skip}`);
      return this.content;
    }
    const widget = domUtil.createEl('div', `page slide-bottom welcome${skip}`);
    this._headerRef = new Header({
      title: { text: this.title },
      buttons: [null, this.getHeaderButton()],
      asOverlay: true,
    });
    this.header = this._headerRef.getWidget();
    this.content = domUtil.createEl('div', 'page-content scrolling tutorial');
    widget.append(this.header, this.content);
    return widget;
  }

  _renderPages() {
    const { content } = this;
    if (!content) return;
    if (this._pages.length > 1) {
      content.classList.add('swiper');
      const wrapper = domUtil.createEl('div', 'swiper-wrapper', null, null, content);
      const pagination = domUtil.createEl('div', 'pagination swiper-pagination', null, null, content);
      for (const [index, page] of this._pages.entries()) this._renderPage(page, index, wrapper);
      this._slider = createTutorialSlider(content, pagination, () => this._adjustButtonLabel());
      this._adjustButtonLabel();
    } else this._renderPage(this._pages[0], 0, content);
    this.dialog?.recalcPos();
  }

  _renderPage(page: TutorialPart, index: number, parent: HTMLElement) {
    const element = createTutorialPage(page, index);
    if (this._pages.length > 1) element.classList.add('swiper-slide');
    if (App.isIOS) element.classList.add('scroller');
    const text = element.querySelector<HTMLElement>('.body-content');
    if (text) {
      this.renderRichText?.(text, getTutorialText(page));
      this.texts.push(text);
    }
    parent.append(element);
  }

  _isFirstPage = (): boolean => !this._slider?.realIndex;
  _isLastPage = (): boolean => this._pages.length === 1 || this._slider?.realIndex === this._pages.length - 1;

  _adjustButtonLabel() {
    this._doneBtn ??= this.widget?.querySelector<HTMLElement>('button.ok-button');
    if (this._cancelBtn) this._cancelBtn.style.visibility = this._isFirstPage() ? 'hidden' : '';
    const label = this._doneBtn?.querySelector('.button-text') ?? this._doneBtn;
    if (label) label.textContent = this.getDoneText(this._isLastPage());
  }

  /** Handles "next", "back" and closing. The device's or browser's Back calls it without an event. */
  _onClickBtn = (event?: Event) => {
    const slider = this._slider;
    if (!event && !slider) return;
    const button = event?.type === 'click' ? (event.target as Element).closest('button') : null;
    const goesOn = !!button?.matches('.ok-button');
    const goesBack = !event || !!button?.matches('.cancel-button');
    if (slider && goesOn && !this._isLastPage()) slider.slideNext();
    else if (slider && goesBack && !this._isFirstPage()) slider.slidePrev();
    else this._onClose(event);
  };

  /** Meanwhile, the server stores that the user has seen the pages. If it fails, the next start shows them again. */
  _onClose(event?: Event, options?: CloseOptions) {
    if (we.authMgr.getUserConfig('tutorialActive')) we.api.updateUserConfig({ tutorialActive: false });
    if (this.asOverlay) return closeOverlay(this, event, options);
    // While it fades, a second press must not open what lies beneath.
    if (this.dialog) this.dialog.widget.style.pointerEvents = 'auto';
    this.dialog?.hide();
    setTimeout(() => this.dispose(), dialogFade);
  }

  private showDialog(isUnasked: boolean) {
    const isSingle = this._pages.length === 1;
    this.dialog = new Dialog(
      {
        type: isSingle ? 'alert' : 'confirm',
        headline: this.title,
        content: this.getWidget(),
        okButtonText: this.getDoneText(isSingle),
        cancelButtonText: isSingle ? undefined : we.i18n.get('welcome.back'),
        cssClass: `wide welcome ${isSingle ? 'single-page' : 'multi-page'}`,
        nativeUI: false,
        autoHide: false,
        submitByButton: true,
        isUnasked,
        // The user may already have asked for another page, which is only just arriving.
        keepOnNavigation: isUnasked,
      },
      this._onClickBtn,
      this._onClickBtn,
    );
    // The pages may contain links.
    const { options } = this.dialog;
    this.content?.addEventListener('click', () => {
      options.keepOnNavigation = false;
    });
    this._doneBtn = this.dialog.widget.querySelector<HTMLElement>('.ok-button');
    this._cancelBtn = this.dialog.widget.querySelector<HTMLElement>('.cancel-button');
  }

  private getDoneText = (isLast: boolean) => we.i18n.get(isLast ? 'welcome.done' : 'welcome.continue');

  private getHeaderButton(): HeaderButtonSpec {
    const text = this.getDoneText(this._pages.length === 1);
    const onClick = (event: { nativeEvent: Event }) => this._onClickBtn(event.nativeEvent);
    return {
      type: 'right custom ok-button',
      text,
      action: this._onClickBtn,
      position: 'right',
      component: createElement(Button, { className: 'ok-button', label: text, text, tabIndex: 0, onClick }),
    };
  }
}

export const welcome = new Welcome();

declare global {
  interface WeUi {
    welcome?: Welcome;
  }
}
zura.deploy('we.ui.welcome', () => welcome);
