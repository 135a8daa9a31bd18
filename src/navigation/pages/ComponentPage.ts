/** Base class of pages that consist of a single component tree. Each `show` renders it again into the same element. */
import { createElement, type ReactNode } from 'react';
import { domUtil } from '~/foundation/app/domUtil';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import type { CloseOptions, NavigationData, Page } from '../page';
import { closeOverlay, getOverlayTransition } from './pageButtons';

export abstract class ComponentPage implements Page {
  id: string;
  /** Must be set before the page is shown. */
  isOverlay = false;
  widget: HTMLElement | null = null;
  /** Focused first when the page is shown. */
  elementToFocus: HTMLElement | null = null;
  overlayOpenMode: string = getOverlayTransition();
  /** Leaves out the class "page" on the page's element. */
  suppressPageClass: boolean;

  constructor(id: string, suppressPageClass = false) {
    this.id = id;
    this.suppressPageClass = suppressPageClass;
  }

  abstract render(): ReactNode;

  initUI() {
    this.widget ??= domUtil.createEl('div', this.suppressPageClass ? this.id : `page ${this.id}`);
    if (this.isOverlay) this.widget.classList.add(this.overlayOpenMode);
    mount(this.widget, createElement(AppProviders, null, this.render()));
  }

  getWidget(): HTMLElement {
    if (!this.widget) this.initUI();
    return this.widget as unknown as HTMLElement;
  }

  show(_data?: NavigationData): unknown {
    this.initUI();
    return NavigationMgr.show(this);
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) closeOverlay(this, event, options);
  }

  dispose() {
    safeUnmount(this.widget);
    this.widget?.remove();
    this.widget = null;
  }
}
