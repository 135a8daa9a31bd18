/** The rights to read, write and manage content. */
import type { Id } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { accessDenied } from '../http/errors';
import type { DemoState, Person, StoredInstallation, StoredPost } from '../state';

/** `ids` may contain people, groups, and the company's id for everybody. */
export const isAmong = (state: DemoState, person: Person, ids: readonly Id[]) =>
  ids.includes(state.branch.id) || ids.includes(person.id) || person.groupIDs.some(id => ids.includes(id));

/**
 * Does not depend on whether the installation is published. canSee and canContribute build on this
 * result, so an admin passes both.
 */
export function canManage(state: DemoState, reader: Reader, installation: StoredInstallation): boolean {
  const { person } = reader;
  if (!person) return false;
  return person.role === 'admin' || isAmong(state, person, installation.managerIDs);
}

/**
 * For guests, the two flags decide. Managers also see unpublished installations; everyone else
 * must be among the accessors of a published one.
 */
export function canSee(state: DemoState, reader: Reader, installation: StoredInstallation): boolean {
  if (!reader.person) return installation.published && Boolean(installation.visibleInPublicArea);
  if (canManage(state, reader, installation)) return true;
  return installation.published && isAmong(state, reader.person, installation.accessorIDs);
}

export const canContribute = (state: DemoState, reader: Reader, installation: StoredInstallation) =>
  canManage(state, reader, installation) ||
  (reader.person !== undefined && isAmong(state, reader.person, installation.contributorIDs));

/**
 * The groups add up: a contributor gets CONTRIBUTE, a manager also CONTENT and MODIFY, and an
 * admin all five.
 */
export function installationRights(
  state: DemoState,
  reader: Reader,
  installation: StoredInstallation,
): string[] {
  return [
    ...(canContribute(state, reader, installation) ? ['CONTRIBUTE'] : []),
    ...(canManage(state, reader, installation) ? ['CONTENT', 'MODIFY'] : []),
    ...(reader.person?.role === 'admin' ? ['DELETE', 'ALTER_ICON'] : []),
  ];
}

export function canEditPost(state: DemoState, reader: Reader, post: StoredPost): boolean {
  const channel = state.installations.get(post.channelID);
  if (!channel || !reader.person) return false;
  if (canManage(state, reader, channel)) return true;
  // Being the author is not enough: authors who are no longer contributors lose the right to edit.
  return post.authorID === reader.person.id && canContribute(state, reader, channel);
}

/**
 * Compares the times as text, which needs ISO strings in the same UTC format, as readTime in
 * saving.ts returns them. The start is inclusive and the end exclusive: a post from 08:00 to 10:00
 * is visible at 08:00 sharp, but not at 10:00.
 */
export const isPublished = (post: StoredPost, now = new Date().toISOString()) =>
  post.published !== undefined && post.published <= now && (!post.unpublished || post.unpublished > now);

export function canSeePost(state: DemoState, reader: Reader, post: StoredPost): boolean {
  const channel = state.installations.get(post.channelID);
  if (!channel || !canSee(state, reader, channel)) return false;
  // Unpublished posts stay visible to people who can edit them, so callers that want only
  // published posts must also check isPublished.
  return isPublished(post) || canEditPost(state, reader, post);
}

export function globalRights(person: Person): string[] {
  if (person.role === 'user') return [];
  if (person.role === 'editor') return ['ACCESS_ADMIN', 'ACCESS_TRASH', 'ACCESS_CAMPAIGNS'];
  return [
    'ACCESS_ADMIN',
    'ACCESS_ADMIN_DASHBOARD',
    'ACCESS_ADMIN_SETTINGS',
    'CREATE_INSTALLATION',
    'ACCESS_TRASH',
    'ACCESS_CAMPAIGNS',
  ];
}

export function requireRight(person: Person, right: string) {
  if (!globalRights(person).includes(right)) throw accessDenied();
}
