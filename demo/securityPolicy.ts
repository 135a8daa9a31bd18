/**
 * The content security policy of the app's pages. It is read from the server block in README.md, so that what is
 * documented there is known to work.
 */
import { readFile } from 'node:fs/promises';

const VARIABLE = /^ *set \$(\w+) "(.*)";/gm;

/** Adds the given origins to the variables of the same name. */
export async function readPolicy(more: { [variable: string]: string }): Promise<string> {
  const readme = await readFile(new URL('../README.md', import.meta.url), 'utf8');
  const values: { [variable: string]: string } = {};
  for (const [, name, text] of readme.matchAll(VARIABLE)) {
    const value = text.replace(/\$(\w+)/g, (_, other) => values[other]);
    values[name] = [value, more[name]].filter(Boolean).join(' ');
  }
  if (!values.policy) throw new Error('README.md sets no $policy.');
  return values.policy;
}
