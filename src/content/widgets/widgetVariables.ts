/** Replaces placeholders such as "{{user.firstName}}" in widgets with the reader's own data. */
import type { Markup } from '~/foundation/app/markup';
import type { Branch, User } from '~/foundation/server/records';
import { parseInert } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';

type UserVariables = Partial<Pick<User, 'externalID' | 'id' | 'profile' | 'tags' | 'groupIDs'>> & {
  firstName?: string;
  lastName?: string;
  fullName?: string;
};

export interface WidgetVariables {
  branch?: Partial<Pick<Branch, 'colors' | 'image' | 'name' | 'profilefields' | 'slug'>>;
  user?: UserVariables;
}

/** Picks the members that have a value. */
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
  if (Array.isArray(value))
    return value
      .filter(entry => typeof entry === 'string')
      .map(toPlainText)
      .join(',');
  return typeof value === 'number' ? String(value) : toPlainText(value);
}

/** For plain text; markup goes through `renderMarkupTemplate`. */
export const _renderTemplate = (text: string, variables: WidgetVariables): string =>
  text.replace(/\{\{([^{}]+)\}\}/g, (_, path: string) => readPath(variables, path.trim()));

/**
 * Replaces placeholders in each text node and attribute separately, so that neither a value nor braces can change the
 * structure. A value can still be a script URL, so the result must be sanitised.
 */
export function renderMarkupTemplate(html: Markup, variables: WidgetVariables): Markup {
  if (!html.includes('{{')) return html;
  const root = parseInert(html);
  for (const element of [root, ...root.querySelectorAll('*')]) {
    const texts = [...element.childNodes].filter(({ nodeType }) => nodeType === Node.TEXT_NODE);
    for (const node of [...element.attributes, ...texts])
      node.nodeValue = _renderTemplate(node.nodeValue ?? '', variables);
  }
  return sanitize(root.innerHTML);
}
