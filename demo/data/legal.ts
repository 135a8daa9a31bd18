/** The legal documents of the company. */
import type { LegalDocument } from '../../src/foundation/server/records';

/**
 * Turns two pairs of title and content into a legal document. "terms" becomes the slug "terms" and
 * the id "legal-terms", so the two aren't interchangeable. The version, 2.1, is set here for all
 * documents together; to raise it for one of them, it has to become a parameter. Within this
 * module the name hides the browser's global document.
 */
const document = (
  id: string,
  english: [title: string, content: string],
  german: [title: string, content: string],
  confirmable: boolean,
): LegalDocument => ({
  id: `legal-${id}`,
  slug: id,
  majorVersion: 2,
  minorVersion: 1,
  confirmable,
  showInPublic: true,
  visibility: 'all',
  localization: {
    en_US: { title: english[0], content: english[1] },
    de_DE: { title: german[0], content: german[1] },
  },
});

/**
 * The last argument decides whether a document can be confirmed: terms and privacy notice can, the
 * imprint is only for reading. The contents are markup and bring their own p elements, as they
 * don't pass through paragraphs().
 */
export const LEGAL_DOCUMENTS: LegalDocument[] = [
  document(
    'terms',
    [
      'Terms of use',
      '<p>This app is for everybody who works at K-VOR. Be kind, keep customers’ data inside, and do not share your access.</p><p>What you post stays yours; colleagues may read it here.</p>',
    ],
    [
      'Nutzungsbedingungen',
      '<p>Diese App ist für alle, die bei K-VOR arbeiten. Seid freundlich, behaltet Kundendaten drinnen und gebt euren Zugang nicht weiter.</p>',
    ],
    true,
  ),
  document(
    'privacy',
    [
      'Privacy notice',
      '<p>We store your name, your picture and what you write. Nobody measures how fast you read.</p>',
    ],
    [
      'Datenschutzhinweise',
      '<p>Wir speichern deinen Namen, dein Bild und was du schreibst. Niemand misst, wie schnell du liest.</p>',
    ],
    true,
  ),
  document(
    'imprint',
    ['Imprint', '<p>K-VOR, Harbour road 1. Responsible: Isabel Fuchs.</p>'],
    ['Impressum', '<p>K-VOR, Hafenstraße 1. Verantwortlich: Isabel Fuchs.</p>'],
    false,
  ),
];
