/** Holds the place of a screen that is still to come: its title and nothing else. */
import { App } from '../../foundation/app/App';
import { domUtil } from '../../foundation/app/domUtil';
import type { NavigationData, Page } from '../page';

/**
 * Keeps one element across calls and rebuilds it after `dispose`, so the same object can be shown
 * again.
 */
export class EmptyPage implements Page {
  widget: HTMLElement | null = null;
  isOverlay = false;

  constructor(
    readonly id: string,
    private readonly titleKey: string,
  ) {}

  get title(): string {
    return we.i18n.get(this.titleKey);
  }

  getWidget(): HTMLElement {
    this.widget ??= domUtil.createEl('div', `page ${this.id}`);
    // An element that already has a child is left alone, so repeated calls add no second heading.
    if (!this.widget.firstChild) domUtil.createEl('h1', null, this.title, null, this.widget);
    return this.widget;
  }

  show(data?: NavigationData) {
    // Decided anew by each call, so an earlier overlay does not carry over.
    this.isOverlay = App.isMobile && !!data?.forceOverlay;
    NavigationMgr.showPage(this);
  }

  dispose() {
    this.widget?.remove();
    this.widget = null;
  }
}
