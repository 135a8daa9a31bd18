/** The branch (the customer's tenant): configuration, legal documents and profile fields. */
import { App } from '../../app/App';
import type { Branch, BranchConfig, LegalConfig, LegalDocument, ProfileField } from '../records';
import { hold, liveBranch, state, systemProfileFields } from './state';

/** The branch at build time; many members may be missing. */
export type BranchSnapshot = Partial<Branch> & Pick<Branch, 'id' | 'name' | 'config'>;

/** `allowSnapshot`: before there is a session, returns the branch as it was at build time. */
export function getBranch(allowSnapshot?: true): BranchSnapshot | undefined;
export function getBranch(allowSnapshot: false): Branch | undefined;
export function getBranch(allowSnapshot?: boolean): BranchSnapshot | undefined;
export function getBranch(allowSnapshot = true): BranchSnapshot | undefined {
  return liveBranch() ?? (allowSnapshot ? App.branchSnapshot : undefined);
}

export const getBranchConfig = (allowSnapshot = true): BranchConfig | undefined =>
  getBranch(allowSnapshot)?.config;

export function mergeBranchConfig(changes: Partial<BranchConfig>) {
  const user = state.session?.user;
  if (!user?.branch) return;
  const branch = { ...user.branch, config: { ...user.branch.config, ...changes } };
  hold({ ...state.session, user: { ...user, branch } });
}

/** Each walkthrough is shown until somebody in the branch has completed it. */
export const needsWalkthrough = (name: string): boolean => {
  const config = getBranchConfig(false) as Record<string, unknown> | undefined;
  return !!config && !config[`walkthrough_${name}`];
};

export const getBranchLegalConfig = (): LegalConfig | undefined => state.legal;
export function updateBranchLegalConfig(config: LegalConfig | undefined) {
  state.legal = config;
}
export const getBranchLegalDocuments = (): Record<string, LegalDocument> | undefined =>
  state.legal && bySlug(state.legal.items ?? []);

export const getSortedBranchProfileFields = (): ProfileField[] => getBranch()?.profilefields ?? [];
export const getBranchProfileFields = (): Record<string, ProfileField> =>
  bySlug(getSortedBranchProfileFields());
export const isSystemBranchProfileField = (field: Pick<ProfileField, 'slug'>): boolean =>
  systemProfileFields.includes(field.slug);

const bySlug = <T extends { slug: string }>(entries: T[]): Record<string, T> =>
  Object.fromEntries(entries.map(entry => [entry.slug, entry]));

/** Without a trailing slash. */
export const getWebURL = (): string =>
  (getBranch()?.webURL || App.system.webURLs.default).replace(/\/+$/, '');
