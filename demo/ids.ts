/** Creates ids from names, so that they are the same at every start. */
import { createHash, randomBytes } from 'node:crypto';
import type { Id } from '../src/foundation/server/records';

export const seedId = (name: string): Id =>
  createHash('sha1').update(`kvor ${name}`).digest('hex').slice(0, 24);
export const newId = (): Id => randomBytes(12).toString('hex');

/** The order of the two people does not matter. */
export const directConversationId = (one: Id, other: Id): Id =>
  seedId(`direct ${[one, other].sort().join(' ')}`);

export const BRANCH_ID = seedId('branch');
export const CHAT_ID = seedId('installation chat');
export const CHAT_MENU_ID = seedId('menu chat');

export const installationId = (slug: string): string =>
  slug === 'chat' ? CHAT_ID : seedId(`installation ${slug}`);
export const menuId = (slug: string): string => (slug === 'chat' ? CHAT_MENU_ID : seedId(`menu ${slug}`));
