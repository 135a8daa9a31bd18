/** The branch's legal documents, and their texts in the user's language. */
import type { LegalDocument, Locale } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

type DocumentTexts = LegalDocument['localization'][Locale];

export const getAllLegalDocuments = (): LegalDocument[] => we.authMgr.getBranchLegalConfig()?.items ?? [];

export const getLegalDocument = ({ id }: { id: string }): LegalDocument | undefined =>
  getAllLegalDocuments().find(document => document.id === id);

export const filterConfirmableLegalDocuments = (documents: LegalDocument[]) =>
  documents.filter(({ confirmable }) => confirmable);

export const getDocumentTexts = ({ localization }: LegalDocument, locale?: Locale): DocumentTexts | null =>
  (locale && localization[locale]) || we.i18n.getContent(localization);

/** Plain text. */
export const getDocumentTitle = (texts: DocumentTexts | null | undefined): string =>
  toPlainText(texts?.title);
