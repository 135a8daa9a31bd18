/** The branch's legal documents: links, document dialogs, and the confirmation that the branch can require. */
import { filterConfirmableLegalDocuments, getAllLegalDocuments, getLegalDocument } from './documents';
import { openLegalDocumentAsDialog } from './LegalDocumentDialog';
import {
  getConfirmedLegalDocuments,
  getLegalConfirmationDialogContent,
  needsTermsConfirmation,
} from './legalConfirmation';
import { getLegalDocumentLink, getLegalLinks, openLegalLink, renderLegalLink } from './legalLinks';

export type { TermsConfirmation } from './legalConfirmation';
export { getLegalLinks, type LegalLink, renderLegalLink } from './legalLinks';

export const LegalDocuments = {
  getLegalLinks,
  renderLegalLink,
  openLegalLink,
  getLegalDocumentLink,
  openLegalDocumentAsDialog,
  getAllLegalDocuments,
  getLegalDocument,
  getLegalConfirmationDialogContent,
  needsTermsConfirmation,
  filterConfirmableLegalDocuments,
  getConfirmedLegalDocuments,
};
