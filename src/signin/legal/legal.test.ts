// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import '~/foundation/server/api';
import type { LegalDocument } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import '~/ui/util/ui';
import { LegalDocuments, type TermsConfirmation } from './LegalDocuments';

const makeDocument = (slug: string, texts: { title: string; url?: string }): LegalDocument => ({
  id: `id-${slug}`,
  slug,
  majorVersion: 2,
  minorVersion: 1,
  confirmable: slug === 'terms',
  showInPublic: true,
  visibility: 'all',
  localization: { en_US: texts },
});
const terms = makeDocument('terms', { title: 'Terms &amp; <b>Conditions</b>' });
const privacy = makeDocument('privacy', { title: 'Privacy', url: 'https://www.trovane.example/privacy?a=b' });
const script = makeDocument('script', { title: 'Script', url: 'javascript:alert(1)' });

const know = (...items: LegalDocument[]) => authMgr.updateBranchLegalConfig({ items });
const isWhitelabel = vi.spyOn(App, 'isWhitelabelApp', 'get');

beforeEach(() => {
  Object.assign(we, { native: false, mobile: false });
  vi.spyOn(we.api, 'discoverLegalConfig').mockImplementation(
    () => Promise.reject(new Error('offline')) as never,
  );
});

test('links to the document or its external URL, but not to scripts', async () => {
  know(terms, privacy, script);
  const toLinks = async () =>
    (await LegalDocuments.getLegalLinks()).map(({ title, url, classes }) => [title, url, classes]);
  expect(await toLinks()).toEqual([
    ['Terms & Conditions', '/legal/terms', 'internal-link'],
    ['Privacy', 'https://www.trovane.example/privacy?a=b', 'external-link'],
    ['Script', '/legal/script', 'internal-link'],
  ]);
  we.native = 'ios';
  expect((await toLinks())[1][1]).toBe('https://www.trovane.example/privacy?a=b&mode=inapp');
});

test("falls back to the default legal documents, except in a company's own app", async () => {
  know();
  isWhitelabel.mockReturnValue(false);
  we.native = 'android';
  const links = await LegalDocuments.getLegalLinks();
  expect(links.map(({ url }) => url)).toEqual(['legal.terms.url_seamless', 'legal.privacy.url_seamless']);
  isWhitelabel.mockReturnValue(true);
  expect(await LegalDocuments.getLegalLinks()).toEqual([]);
});

test('the confirmation links to the documents, and lists those to accept', () => {
  FlagMgr.setDeployedFlags(['legal_doc_targeting_v2']);
  const confirmation = {
    enabled: true,
    localization: { en_US: { content: '<p>I accept {terms} {other}</p>' } },
  };
  const config = { items: [terms, privacy], confirmation };
  const { content } = LegalDocuments.needsTermsConfirmation(config) as TermsConfirmation;
  expect(content.querySelector('p')?.textContent).toBe('I accept Terms & Conditions {other}');
  expect(content.querySelector('ul')?.textContent).toBe('Terms & Conditions');
  expect(LegalDocuments.needsTermsConfirmation({ items: [terms] })).toBe(false);

  know(terms, privacy);
  expect(LegalDocuments.getConfirmedLegalDocuments()).toEqual([
    { id: 'id-terms', majorVersion: 2, minorVersion: 1 },
  ]);
});
