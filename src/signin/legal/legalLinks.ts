/** Links to the branch's legal documents, for the sign-in pages, the settings and the error page. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { LegalDocument, Locale } from '~/foundation/server/records';
import { escapeRegExp } from '~/ui/util/common';
import uiUtil from '~/ui/util/ui';
import { signInSettings } from '../settings';
import { getAllLegalDocuments, getDocumentTexts, getDocumentTitle } from './documents';
import { openLegalDocumentAsDialog } from './LegalDocumentDialog';

/** Links that replace documents only have a title and a URL. */
export interface LegalLink extends Partial<Omit<LegalDocument, 'localization'>> {
  title: string;
  url: string;
  classes?: 'external-link' | 'internal-link';
}

const makersPage = new RegExp(
  `^https?://([^/?#]+\\.)?${escapeRegExp(signInSettings.makerDomain)}([/:?#]|$)`,
  'i',
);

export async function getLegalLinks(): Promise<LegalLink[]> {
  // If the request fails, the documents known so far are used.
  await we.api.discoverLegalConfig().then(undefined, () => undefined);
  const documents = getAllLegalDocuments();
  if (documents.length || App.isWhitelabelApp) return documents.map(document => toLink(document));

  const ending = App.isNative ? '_seamless' : '';
  return ['terms', 'privacy'].map(name => ({
    title: we.i18n.get(`legal.${name}.title`),
    url: we.i18n.get(`legal.${name}.url${ending}`),
  }));
}

function toLink(document: LegalDocument, locale?: Locale): LegalLink {
  const { id, slug, showInPublic, visibility, confirmable } = document;
  const texts = getDocumentTexts(document, locale);
  const address = uiUtil.sanitizeURL(texts?.url);
  return {
    id,
    title: getDocumentTitle(texts),
    url: address ? withoutFrameInShell(address) : `/legal/${slug}`,
    classes: address ? 'external-link' : 'internal-link',
    showInPublic,
    visibility,
    confirmable,
  };
}

function withoutFrameInShell(address: string): string {
  if (!App.isNative || !makersPage.test(address)) return address;
  const url = new URL(address);
  url.searchParams.set('mode', 'inapp');
  return url.href;
}

/** With `asDialog`, desktops show the branch's own documents in a dialog. */
export function renderLegalLink(
  link: LegalLink,
  classes: string,
  parent?: Element | null,
  asDialog = false,
): HTMLAnchorElement {
  const anchor = createAnchor(link, classes);
  parent?.append(anchor);
  const { id } = link;
  if (asDialog && id && !App.isMobile && anchor.classList.contains('internal-link'))
    anchor.addEventListener('click', event => {
      event.preventDefault();
      openLegalDocumentAsDialog({ id });
    });
  return anchor;
}

/** For texts that mention the document. */
export function getLegalDocumentLink({ doc, locale }: { doc: LegalDocument; locale?: Locale }) {
  const link = toLink(doc, locale);
  const anchor = createAnchor(link, link.classes);
  anchor.dataset.id = doc.id;
  return anchor;
}

function createAnchor({ title, url }: LegalLink, classes?: string): HTMLAnchorElement {
  const anchor = domUtil.createEl('a', classes, null, { href: url, target: '_blank', rel: 'noopener' });
  anchor.textContent = title;
  return anchor;
}

export function openLegalLink(event: Event) {
  const anchor = domUtil.closest(event.target as Element, 'a');
  const path = uiUtil.parseInternalLink(anchor);
  if (App.isMobile && path) {
    event.preventDefault();
    NavigationMgr.goTo(path);
  } else
    uiUtil.openLink(
      { title: '', animation: 'slide-bottom', useDefault: !App.isNative, iosNavbar: false },
      event,
    );
}
