/** `we.ui.legal`: the page of a legal document, with its own URL. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { LegalDocument } from '~/foundation/server/records';
import { safeUnmount } from '~/foundation/state/dom/mount';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { closeOverlay, getOverlayTransition } from '~/navigation/pages/pageButtons';
import type { Header } from '~/navigation/shell/header/Header';
import uiUtil from '~/ui/util/ui';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import { loadRichText, type RenderRichText } from '../renderRichText';
import { getDocumentTexts, getDocumentTitle } from './documents';
import { stackAboveDialogs } from './stackAboveDialogs';
import './legal.css';

interface LegalPageData extends NavigationData {
  documentSlug?: string;
}

async function findDocument(slug = ''): Promise<LegalDocument | undefined> {
  const { getBranchLegalDocuments } = we.authMgr;
  // A session that has not accepted the terms yet does not include the documents.
  if (!getBranchLegalDocuments()) await we.api.discoverLegalConfig().then(undefined, () => undefined);
  return getBranchLegalDocuments()?.[slug];
}

export class LegalPage implements Page {
  readonly id = 'legal';
  documentSlug?: string;
  localization: LegalDocument['localization'][string] | null = null;
  title = '';
  headerTitle = '';
  isOverlay = false;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  private headerRef?: Header;
  private document?: LegalDocument;
  private renderRichText?: RenderRichText;
  private leaveDialogs?: () => void;

  /** If the user opens another page meanwhile, this one is not shown. */
  async beforeShow({ documentSlug }: LegalPageData = {}) {
    [this.document, this.renderRichText] = await Promise.all([
      findDocument(documentSlug),
      this.renderRichText ?? loadRichText(),
    ]);
  }

  async show({ documentSlug, forceOverlay }: LegalPageData = {}) {
    const formerSlug = this.documentSlug;
    this.documentSlug = documentSlug;
    const { document } = this;
    if (!document) {
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
      return;
    }
    this.localization = getDocumentTexts(document);
    this.title = this.headerTitle = getDocumentTitle(this.localization) || we.i18n.get('legal.title');
    this.isOverlay = App.isMobile || !!forceOverlay;
    const wasOpen = !!this.widget;
    if (wasOpen && formerSlug !== documentSlug) this.replaceDocument();
    await NavigationMgr.show(this);
    // The link may be in a dialog that has opened above this page.
    if (wasOpen) this.afterShow();
  }

  getWidget(): HTMLElement {
    this.widget ??= this.initUI();
    return this.widget;
  }

  afterShow() {
    if (!this.isOverlay) return;
    this.leaveDialogs ??= stackAboveDialogs(this);
    if (this.leaveDialogs) this.widget?.classList.add('above-dialogs');
  }

  beforeClose() {
    this.leaveDialogs?.();
    this.leaveDialogs = undefined;
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) closeOverlay(this, event, options);
  }

  dispose() {
    safeUnmount(this.scroller);
    this.widget?.remove();
    this.headerRef?.dispose();
    Object.assign(this, { widget: null, header: null, content: null, scroller: null, headerRef: undefined });
    this.localization = null;
    this.isOverlay = false;
  }

  private initUI(): HTMLElement {
    const classes = [
      'page legal',
      this.isOverlay && getOverlayTransition(),
      this.isOverlay && getOpenDialogs().length && 'above-dialogs',
    ];
    const widget = domUtil.createEl('div', classes.filter(Boolean).join(' '));
    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
    this.renderHeader(widget);
    this.renderContent();
    return widget;
  }

  private renderHeader(page: HTMLElement) {
    const back = { text: we.i18n.get('back'), action: (event: Event) => this._onClose(event) };
    this.headerRef = createPageHeader(this.title, [this.isOverlay ? back : null], this.isOverlay);
    this.header = this.headerRef.getWidget();
    if (App.isMobile) page.prepend(this.header);
    else NavigationMgr.updatePageHeader(this);
  }

  private renderContent() {
    if (this.scroller) this.renderRichText?.(this.scroller, this.localization?.content ?? '');
  }

  /** Replaces the current document with another one. */
  private replaceDocument() {
    this.headerRef?.dispose();
    this.header?.remove();
    if (this.widget) this.renderHeader(this.widget);
    this.renderContent();
    uiUtil.scrollToTop(App.isMobile ? this.content : undefined);
  }
}

export const legalPage = new LegalPage();

declare global {
  interface WeUi {
    legal?: LegalPage;
  }
}
zura.deploy('we.ui.legal', () => legalPage);
