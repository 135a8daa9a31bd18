/**
 * Addresses inside the records. Everything is stored and rendered under one stand-in origin, which the answer
 * replaces by the scheme and host under which the request came in.
 */
import type { Link } from '../../src/foundation/server/records';

export const HERE = 'https://demo-backend.invalid';

export const toVisitor = (text: string, origin: string) => text.replaceAll(HERE, origin);
export const fromVisitor = (text: string, origin: string) => text.replaceAll(origin, HERE);

export function link(
  method: NonNullable<Link['method']>,
  path: string,
  parameters?: Link['parameters'],
): Link {
  return { href: HERE + path, method, ...(parameters && { parameters }) };
}
