/** The requests that docs/backend.md describes. Tests compare them with those of the app and of the demo. */
import { readFileSync } from 'node:fs';

interface DocumentedRequest {
  method: string;
  path: string; // such as /api/posts/{id}
  description: string; // the line of the document
}

const lines = readFileSync(new URL('../docs/backend.md', import.meta.url), 'utf8').split('\n');

export const documentedRequests: DocumentedRequest[] = lines
  .filter(line => line.startsWith('|'))
  .flatMap(description =>
    [...description.matchAll(/`(GET|POST|PUT|DELETE) (\/[^`]+)`/g)].map(([, method = '', path = '']) => ({
      method,
      path,
      description,
    })),
  );

/** Sent with many requests, or explained for all of them. */
const COMMON_PARAMETERS = ['token', 'limit', 'offset', 'platform'];

/** Returns what the document does not say about a request of the app, or undefined. */
export function findUndocumented(method: string, url: URL): string | undefined {
  const path = url.pathname.replace(/;wesessid=.*/, '');
  const descriptions = documentedRequests
    .filter(request => request.method === method && matchesPath(request.path, path))
    .map(({ description }) => description);
  if (!descriptions.length) return `${method} ${path}`;
  const unknown = [...url.searchParams.keys()].filter(
    name => !COMMON_PARAMETERS.includes(name) && !descriptions.some(text => text.includes(`\`${name}\``)),
  );
  return unknown.length ? `${method} ${path} with ${unknown.join(', ')}` : undefined;
}

const matchesPath = (documented: string, path: string) =>
  new RegExp(`^${documented.replace(/\{\w+\}/g, '[^/]+')}$`).test(path);
