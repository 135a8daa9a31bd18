/**
 * Base class of the settings pages. Each page is a single object, built on first use, with a header, lists and link
 * handling.
 */
import type { ReactNode } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { closeOverlay, getOverlayTransition } from '~/navigation/pages/pageButtons';
import type { Header, HeaderButton } from '~/navigation/shell/header/Header';
import { classNames } from '~/ui/util/classNames';
import { onLinkClick } from './onLinkClick';
import './settings.css';

/**
 * Implements the life cycle that the concrete settings pages share. show() decides between overlay
 * and normal page and hands the page to the navigation; getWidget() builds the DOM when there is
 * none, calling the subclass's render() last. dispose() takes everything down and resets the
 * fields, so the same object can be built again later. Subclasses supply render() and may override
 * the protected methods for overlay, transition and header.
 */
export abstract class BaseSettingsPage implements Page {
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  isOverlay = false;
  afterClose?: () => void;
  private headerRef?: Header;
  /**
   * Elements from host() whose components dispose() has to unmount.
   */
  private roots: HTMLElement[] = [];

  constructor(
    readonly id: string,
    readonly title: string,
    private readonly classes = 'settings user-settings',
  ) {}

  get headerTitle() {
    return this.title;
  }

  /**
   * Runs once per build, when the widget, scroller and any header exist, so whileShown() and
   * host() can be used in it.
   */
  protected abstract render(scroller: HTMLElement): void;

  show(data: NavigationData = {}) {
    const isOverlay = this.opensAsOverlay(data);
    // The header's place, its back button and the transition depend on the mode, so a widget built
    // for the other mode is discarded and built anew.
    if (this.widget && isOverlay !== this.isOverlay) this.dispose();
    // Must be set before the navigation gets the page, because _initUI reads it.
    this.isOverlay = isOverlay;
    return isOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  }

  getWidget(): HTMLElement {
    return this.widget ?? this._initUI();
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) closeOverlay(this, event, options);
  }

  dispose() {
    // Taking the roots out of the array first means that a second dispose() finds none to unmount
    // again.
    for (const root of this.roots.splice(0)) safeUnmount(root);
    this.headerRef?.dispose();
    this.widget?.remove();
    // With the widget back to null, the next getWidget() builds the page afresh.
    Object.assign(this, { widget: null, header: null, content: null, scroller: null, headerRef: undefined });
  }

  /** Mounts the component in a new element until the page is disposed of. */
  host(component: ReactNode): HTMLElement {
    const root = domUtil.createEl('div', 'settings-component');
    this.roots.push(root);
    mount(root, component);
    // Not attached yet: the caller has to place the element.
    return root;
  }

  /** The returned function does nothing after the page has been disposed of, even if it has been built again. */
  protected whileShown<A extends unknown[]>(callback: (...args: A) => void) {
    // Remembers the widget at the time of wrapping. Comparing identity rather than mere presence
    // rules out a later build; wrapped before any build, the callback never runs.
    const { widget } = this;
    return (...args: A) => {
      if (widget && widget === this.widget) callback(...args);
    };
  }

  protected opensAsOverlay({ forceOverlay }: NavigationData) {
    return App.isMobile || !!forceOverlay;
  }

  protected getTransition(): string {
    return getOverlayTransition();
  }

  protected hasHeader() {
    return true;
  }

  protected getHeaderButtons(): (HeaderButton | null)[] {
    return [this.isOverlay ? { text: we.i18n.get('back'), action: event => this._onClose(event) } : null];
  }

  private _initUI() {
    const transition = this.isOverlay && this.getTransition();
    const classes = classNames('page settings-page', this.id, this.classes, transition);
    const widget = domUtil.createEl('div', classes);
    // Stored before render() runs, since whileShown() captures it there.
    this.widget = widget;
    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
    this.scroller.addEventListener('click', onLinkClick);
    if (this.hasHeader()) this._renderHeader(widget);
    else widget.classList.add('no-header');
    this.render(this.scroller);
    return widget;
  }

  /** On desktops the router moves the page's header into the app header. */
  private _renderHeader(widget: HTMLElement) {
    this.headerRef = createPageHeader(this.title, this.getHeaderButtons(), this.isOverlay);
    this.header = this.headerRef.getWidget();
    // Prepended because the content element is already in the widget and the header belongs above
    // it.
    if (App.isMobile || this.isOverlay) widget.prepend(this.header);
  }
}
