/** Renders the component header for hand-built pages. */
import type { ReactElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { Icon } from '~/ui/icons/Icon';
import { ButtonStyledLink } from '~/ui/widgets/controls/Button';
import { unreadManager } from '../../menus/unreadManager';
import type { FilledHeaderOptions } from './HeaderOptions';
import { PageHeaderBar } from './PageHeaderBar';

const hasUnreads = () => !!unreadManager.getGlobalUnreadCountNumber();

export class ReworkedHeader {
  readonly widget: HTMLElement;
  isRendered = false;
  hasUnreads = false;

  constructor(readonly options: FilledHeaderOptions) {
    this.widget = domUtil.createEl('div', 'page-header-wrapper');
    this.widget.classList.toggle('on-main-page', !!options.isMainPage);
    // Without an app header, the page's header is the landmark.
    const isLandmark = !options.asOverlay && !document.getElementById('header');
    if (isLandmark) this.widget.setAttribute('role', 'banner');
  }

  getWidget(): HTMLElement {
    this.render();
    return this.widget;
  }

  render() {
    this.dispose();
    if (App.isMobile) {
      this.hasUnreads = hasUnreads();
      unreadManager.on('hasUnreadsChanged', this.onUpdateUnreads);
    }
    this.renderContent();
    this.isRendered = true;
  }

  /** Returns the buttons of the left and right side. Skips buttons that exist only as markup. */
  extractButtons(buttons: FilledHeaderOptions['buttons']): [left: ReactElement[], right: ReactElement[]] {
    const onSide = (isRight: boolean) =>
      buttons.flatMap(button => {
        const component = button?.component;
        if (!component || (button.position === 'right') !== isRight) return [];
        return typeof component === 'function' ? component({ ButtonStyledLink, Icon }) : component;
      });
    return [onSide(false), onSide(true)];
  }

  readonly onUpdateUnreads = () => {
    if (hasUnreads() === this.hasUnreads) return;
    this.hasUnreads = !this.hasUnreads;
    this.renderContent();
  };

  dispose() {
    if (this.isRendered) unmount(this.widget);
    this.isRendered = false;
    if (App.isMobile) unreadManager.off('hasUnreadsChanged', this.onUpdateUnreads);
  }

  private renderContent() {
    const { title, buttons, asOverlay, children } = this.options;
    const [left, right] = this.extractButtons(buttons);
    // An explicit `undefined` removes the back button.
    const noBack = buttons[0] === null && { onBack: undefined };
    mount(
      this.widget,
      <BaseProviders>
        <PageHeaderBar
          title={title?.text}
          asOverlay={asOverlay}
          left={left.length ? left : undefined}
          right={right}
          hasUnreads={this.hasUnreads}
          {...noBack}
        >
          {children}
        </PageHeaderBar>
      </BaseProviders>,
    );
  }
}
