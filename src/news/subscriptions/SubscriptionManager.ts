/**
 * Base class of the channel and group managers: a search field above a list of checkboxes, shown as a dialog on
 * desktops and as an overlay or page on phones, with a saving indicator.
 */

import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import type { Header, HeaderButton } from '~/navigation/shell/header/Header';
import { createTextEl } from '~/ui/util/elements';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Growl } from '~/ui/widgets/growl/Growl';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { getPersonalPageButtons } from '../personalPageButtons';
import { setChecked } from './subscriptionRow';
import '~/ui/widgets/pageContent/pageContent.css';
import './subscriptions.css';

/**
 * Milliseconds that the indicator keeps its "done" class after a successful save on phones.
 */
const DONE_DURATION = 800;
const GROWL_DURATION = 2000;

/**
 * One instance can be shown repeatedly: show resets the former state, builds or reuses the widget,
 * lets the subclass load, then opens it. Subclasses pass their rows to renderList. Each row with a
 * checkbox needs the class "item", a data-id and a .subscribe-input, because clicks, checkRows and
 * the focus handling find rows by these.
 */
export abstract class SubscriptionManager implements Page {
  abstract readonly id: string;
  abstract readonly title: Markup;
  widget: HTMLElement | null = null;
  /**
   * The scrolling child of the widget on a phone's own page, otherwise the widget itself.
   */
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  header: HTMLElement | null = null;
  /** Its own dialog on desktops, or that of a screen that embeds the list. */
  dialog: Dialog | null = null;
  isOverlay = false;
  protected isVisible = false;
  /**
   * Set when the widget is built and valid until it is fully disposed.
   */
  protected isEmbedded = false;
  protected searchInput: HTMLInputElement | null = null;
  private headerRef: Header | null = null;
  /**
   * Built with the widget, but placed later: in the page header on phones, in the dialog's
   * headline on desktops.
   */
  private indicator: HTMLElement | null = null;
  /**
   * A single spinner that moves between the list (loading) and the indicator (saving), so only one
   * of them can show it at a time.
   */
  private spinner: Spinner | null = null;
  /** Needed to restore the focus, which a disabled search field loses. */
  private searchHadFocus = false;

  protected abstract readonly listClass: string;
  protected abstract readonly closeText: Markup;
  protected abstract readonly transition: string;
  /** Renders the search field into the box and returns its input. */
  protected abstract renderSearch(box: HTMLElement): HTMLInputElement | null;
  /**
   * Must not rely on the checkbox's state: the browser has already flipped the box if it was
   * clicked itself, but not if the click hit another part of a phone's row.
   */
  protected abstract toggle(id: string): void;
  /** Resets the list. Called by `show` and `dispose`. */
  protected abstract reset(): void;
  /**
   * Called by show once the widget exists and isVisible is set.
   */
  abstract _load(): void;

  get headerTitle(): string {
    return this.title;
  }

  /**
   * An earlier widget of its own is kept and only emptied, while an embedded one is discarded,
   * because it lacks the page structure that phones need. dispose clears isVisible, so it has to
   * run before the flag is set.
   */
  show(data?: NavigationData): unknown {
    if (this.widget) this.dispose(!this.isEmbedded);
    this.isOverlay = App.isMobile && !data?.asPage;
    const widget = this.getWidget();
    this.isVisible = true;
    this._load();
    if (!App.isMobile) return this.openDialog(widget);
    if (!this.header) this._renderMobileHeader(widget);
    return this.isOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  }

  /**
   * The argument only counts when the widget is built; later calls return the existing one.
   * Anything but a literal true means not embedded.
   */
  getWidget(isEmbedded = false): HTMLElement {
    this.widget ??= this._initUI(isEmbedded === true);
    return this.widget;
  }

  /**
   * A phone page, unlike an overlay, is left untouched here and even stays marked as visible. On
   * desktops hiding the dialog leads to its onHide, which disposes the manager.
   */
  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) {
      this.refreshFeed();
      closeOverlay(this, event, options);
    } else if (App.isMobile) return;
    this.dialog?.hide();
    this.isVisible = false;
  }

  /**
   * With keepWidget only the rows, the spinner and the subclass's state go; header, search field
   * and dialog stay for the next show. reset runs before the references are cleared, so it can
   * still use them.
   */
  dispose(keepWidget = false) {
    this.isVisible = false;
    this.reset();
    this.spinner?.wrapper.remove();
    this.scroller?.replaceChildren();
    if (keepWidget) return;
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = this.content = this.scroller = this.header = this.indicator = null;
    this.headerRef = this.dialog = this.searchInput = null;
    this.isOverlay = this.isEmbedded = false;
  }

  _initUI(isEmbedded: boolean): HTMLElement {
    this.isEmbedded = isEmbedded;
    const widget = domUtil.createEl('div', `subscriptionManager ${this.id}`);
    this.content = widget;
    if (App.isMobile && !isEmbedded) {
      widget.classList.add('page', this.transition);
      this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    }
    this.searchInput = this.renderSearch(domUtil.createEl('div', 'search-box', null, null, this.content));
    this.scroller = domUtil.createEl('div', `scroller ${this.listClass}`, null, null, this.content);
    this.scroller.classList.toggle('ma-list', App.isMobile);
    // One listener on the container is enough, although renderList replaces the rows.
    this.scroller.addEventListener('click', event => this._onClick(event));
    this.indicator = App.isMobile
      ? domUtil.createEl('button', 'loading-wrapper', null, { type: 'button', tabindex: -1 })
      : domUtil.createEl('div', 'loading-wrapper');
    this.indicator.setAttribute('aria-hidden', 'true');
    return widget;
  }

  /** Returns whether the click changes a checkbox. On phones the whole row does. */
  _onClick({ target }: Event): boolean {
    const row = target instanceof Element ? target.closest<HTMLElement>('.item') : null;
    const input = row?.querySelector<HTMLInputElement>('.subscribe-input');
    if (!row?.dataset.id || !input) return false;
    if (!App.isMobile && !(target as Element).closest('.subscribe')) return false;
    // A disabled checkbox, as in a forced subscription, is not toggled, but the click still counts
    // as one on the checkbox and returns true.
    if (!input.disabled) this.toggle(row.dataset.id);
    return true;
  }

  _renderMobileHeader(widget: HTMLElement) {
    const { isOverlay, indicator } = this;
    const slidesUp = this.transition === 'slide-bottom';
    const buttons: (HeaderButton | null)[] = getPersonalPageButtons(
      isOverlay,
      event => this._onClose(event),
      slidesUp,
    );
    if (indicator) {
      // React only provides the span; the existing element is moved into it, so showSaving and
      // hideSaving keep working on the same node. The host is null when the span unmounts.
      const ref = (host: HTMLElement | null) => host?.append(indicator);
      indicator.classList.add(App.isIOS && !isOverlay ? 'left' : 'right');
      const component = createElement('span', { key: 'indicator', ref });
      // The component header has its logo on the left.
      buttons.splice(1, 0, Object.assign(indicator, { position: 'right' as const, component }));
    }
    this.headerRef = createPageHeader(this.title, buttons, isOverlay);
    this.header = this.headerRef.getWidget();
    widget.prepend(this.header);
  }

  getSearchTerm(): string | undefined {
    // An empty field gives undefined, so callers need not tell "" from a missing field.
    return this.searchInput?.value || undefined;
  }

  protected refreshFeed() {
    NavigationMgr.refreshTopMostPage('feed');
  }

  /** Replaces the rows and keeps the focused checkbox focused. */
  protected renderList(rows: HTMLElement[], emptyText: string) {
    const { scroller } = this;
    if (!scroller) return;
    // Has to be read before the rows are replaced, since removing the focused element loses the
    // focus. If the entry has several rows, the first one gets it back.
    const focusedID = document.activeElement?.closest<HTMLElement>('.subscriptionManager .item')?.dataset.id;
    scroller.replaceChildren(...(rows.length ? rows : [createTextEl('p', 'blank-slate', emptyText)]));
    scroller.classList.toggle('search-results', !!this.getSearchTerm());
    if (focusedID) this.findRows(focusedID)[0]?.querySelector('input')?.focus({ preventScroll: true });
    this.dialog?.recalcPos();
  }

  protected checkRows(id: string, isChecked: boolean) {
    // Setting a checkbox from code fires no click, so this does not lead back to toggle.
    for (const row of this.findRows(id)) setChecked(row, isChecked);
  }

  protected showLoading({ disableSearch = true } = {}) {
    this.showSpinner(this.scroller);
    if (disableSearch) this.enableSearch(false);
  }

  protected hideLoading() {
    this.spinner?.wrapper.remove();
    this.enableSearch(true);
  }

  /** The search stays disabled, because there is no list. */
  protected showLoadFailure(retry: () => void) {
    this.spinner?.wrapper.remove();
    this.scroller?.replaceChildren(createBlankSlate(we.i18n.get('contentlist.error'), retry));
  }

  protected showSaving() {
    this.showSpinner(this.indicator);
    this.enableSearch(false);
  }

  protected hideSaving(isSaved: boolean) {
    const { indicator } = this;
    // Loading and saving share the spinner and the search lock, so this ends both.
    this.hideLoading();
    if (!App.isMobile || !isSaved) return;
    indicator?.classList.add('done');
    setTimeout(() => indicator?.classList.remove('done'), DONE_DURATION);
  }

  protected reportSuccess(text: Markup) {
    new Growl(text, { type: 'success', duration: GROWL_DURATION });
  }

  private openDialog(content: HTMLElement) {
    // A dialog that is still open already contains the widget, so a second show only reloads the
    // list.
    if (this.dialog?.widget.classList.contains('open')) return;
    const close = (event?: Event) => this._onClose(event);
    const dialog: Dialog = new Dialog(
      {
        type: 'alert',
        headline: this.title,
        content,
        okButtonText: this.closeText,
        cssClass: `wide ${this.id}`,
        nativeUI: false,
        autoHide: false,
        submitByButton: true,
        // The manager may have been opened again while this dialog was fading out.
        onHide: () => this.dialog === dialog && this.dispose(),
      },
      close,
      close,
    );
    this.dialog = dialog;
    if (this.indicator) dialog.widget.querySelector('h3')?.append(this.indicator);
  }

  /** Returns several rows if a channel is in several folders. */
  private findRows(id: string): HTMLElement[] {
    return [...(this.scroller?.querySelectorAll<HTMLElement>('.item') ?? [])].filter(
      row => row.dataset.id === id,
    );
  }

  private showSpinner(parent: HTMLElement | null) {
    if (!parent) return;
    parent.classList.remove('done');
    this.spinner ??= new Spinner({ parent });
    this.spinner.showOrAdd(parent);
  }

  private enableSearch(isEnabled: boolean) {
    const input = this.searchInput;
    // Leaves if the field already is in the wanted state. Otherwise a second call to disable it,
    // such as saving during loading, would find the focus gone and overwrite searchHadFocus with
    // false.
    if (!input || input.disabled !== isEnabled) return;
    if (!isEnabled) this.searchHadFocus = document.activeElement === input;
    input.disabled = !isEnabled;
    // The body has the focus if nothing else took it meanwhile; a control that the user has moved
    // to keeps it.
    const isFocusFree = document.activeElement === document.body;
    if (isEnabled && this.searchHadFocus && isFocusFree) input.focus();
  }
}
