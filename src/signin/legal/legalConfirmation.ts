/** The text to confirm before accepting the branch's terms, and the documents that it covers. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { zura } from '~/foundation/app/zura';
import type { ConfirmedDocument, LegalConfig, LegalDocument, Locale } from '~/foundation/server/records';
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import { toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';
import { filterConfirmableLegalDocuments, getAllLegalDocuments } from './documents';
import { openLegalDocumentAsDialog } from './LegalDocumentDialog';
import { getLegalDocumentLink, openLegalLink } from './legalLinks';

export interface TermsConfirmation {
  content: HTMLElement;
  /** Text keys of the buttons. */
  accept: TextKey;
  cancel: TextKey;
}

const listsDocuments = () => we.authMgr.hasFlag(FeatureFlag.LEGAL_DOC_TARGETING_V2);

/** Returns false if there is nothing to confirm. */
export function needsTermsConfirmation(
  config: LegalConfig | undefined = we.authMgr.getBranchLegalConfig(),
): false | TermsConfirmation {
  const { confirmation, items } = config ?? {};
  if (!confirmation?.enabled) return false;
  const text = we.i18n.getContent(confirmation.localization)?.content ?? '';
  return {
    content: getLegalConfirmationDialogContent(text, items),
    accept: 'legal.confirmation.accept',
    cancel: 'legal.confirmation.cancel',
  };
}

/** A document's slug in braces is replaced by a link to the document. */
export function getLegalConfirmationDialogContent(
  text: string,
  documents?: LegalDocument[],
  locale?: Locale,
): HTMLElement {
  const element = domUtil.createEl('div', 'confirm-content');
  domUtil.createEl('h3', null, we.i18n.get('legal.confirmation.title'), null, element);
  const message = domUtil.createEl('div', 'confirm-message scrollable innerScroll', null, null, element);
  setTimeout(() => {
    message.scrollTop = 0;
  }, 250);

  const getLink = (doc: LegalDocument) => getLegalDocumentLink({ doc, locale });
  const paragraph = domUtil.createEl('p', null, null, null, message);
  paragraph.append(
    ...toPlainText(text)
      .split(/(\{[\w-]+\})/)
      .map(part => {
        const named = documents?.find(({ slug }) => part === `{${slug}}`);
        return named ? getLink(named) : part;
      }),
  );

  if (documents && listsDocuments()) {
    const list = domUtil.createEl('ul', 'legal-item-list', null, null, message);
    for (const document of filterConfirmableLegalDocuments(documents))
      domUtil.createEl('li', null, null, null, list).append(getLink(document));
  }
  domUtil.on(message, 'click', 'a', (event, anchor) => openDocument(event, anchor as HTMLAnchorElement));
  return element;
}

function openDocument(event: Event, anchor: HTMLAnchorElement) {
  const { id } = anchor.dataset;
  const path = uiUtil.parseInternalLink(anchor);
  if (!App.isMobile && listsDocuments() && id && anchor.classList.contains('internal-link')) {
    event.preventDefault();
    openLegalDocumentAsDialog({ id });
  } else if (App.isMobile && we.authMgr.isClient() && path) {
    event.preventDefault();
    openLegalPage(path);
  } else openLegalLink(event);
}

/** Also works while the app is waiting for the confirmation and has no page yet. */
function openLegalPage(path: string) {
  zura
    .loadJS(import('~/navigation/router/NavigationMgr'), import('~/navigation/routes/applyNavigationRules'))
    .done(([{ navigationMgr }, { applyNavigationRules }]) => {
      if (navigationMgr.applyNavigationRules) navigationMgr.goTo(path);
      else void applyNavigationRules(path.slice(1), navigationMgr._load, {});
    });
}

/** In the format expected by the backend. */
export const getConfirmedLegalDocuments = (): ConfirmedDocument[] =>
  filterConfirmableLegalDocuments(getAllLegalDocuments()).map(({ id, majorVersion, minorVersion }) => ({
    id,
    majorVersion,
    minorVersion,
  }));
