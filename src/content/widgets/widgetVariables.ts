/** Editors write "{{user.firstName}}" and the like into widgets; readers see their own data in its place. */
import type { Branch, User } from '~/foundation/server/records';

type UserVariables = Partial<Pick<User, 'externalID' | 'id' | 'profile' | 'tags' | 'groupIDs'>> & {
  firstName?: string;
  lastName?: string;
  fullName?: string;
};

export interface WidgetVariables {
  branch?: Partial<Pick<Branch, 'colors' | 'image' | 'name' | 'profilefields' | 'slug'>>;
  user?: UserVariables;
}

/** The members that hold something. */
function pick<T extends object, K extends keyof T>(source: T | undefined, names: K[]): Partial<Pick<T, K>> {
  const present = names.filter(name => source?.[name]).map(name => [name, source?.[name]]);
  return Object.fromEntries(present);
}

export function readVariables(): WidgetVariables {
  const user = we.authMgr.getUser();
  const { firstName, lastName } = user ?? {};
  const fullName = [firstName, lastName].filter(Boolean).join(' ');
  return {
    branch: pick(we.authMgr.getBranch(), ['colors', 'image', 'name', 'profilefields', 'slug']),
    user: {
      ...pick(user, ['externalID', 'id', 'profile', 'tags', 'groupIDs']),
      ...pick({ firstName, lastName, fullName }, ['firstName', 'lastName', 'fullName']),
    },
  };
}

function readPath(variables: WidgetVariables, path: string): string {
  const value = path
    .split('.')
    .reduce<unknown>(
      (holder, name) =>
        typeof holder === 'object' && holder && Object.hasOwn(holder, name)
          ? (holder as Record<string, unknown>)[name]
          : undefined,
      variables,
    );
  if (Array.isArray(value)) return value.filter(entry => typeof entry === 'string').join(',');
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** In markup a value stays text, whatever it holds. */
export function _renderTemplate<T extends string | undefined>(
  text: T,
  variables: WidgetVariables,
  isMarkup = false,
): T {
  return text?.replace(/\{\{\s*([^{}]+?)\s*\}\}/g, (_, path: string) => {
    const value = readPath(variables, path);
    return isMarkup ? value.replace(/[&<>"']/g, character => entities[character]) : value;
  }) as T;
}
