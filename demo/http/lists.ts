/** Paging for all lists. */
import type { EntityList, Link } from '../../src/foundation/server/records';
import { toPlainText } from '../rules/searchText';
import type { Call } from './call';
import { invalidParameter } from './errors';
import { link } from './links';

export const CURSOR_PAGE = 20;

export function listPage<Stored, Shown>(
  call: Call,
  entries: readonly Stored[],
  show: (entry: Stored) => Shown,
  rights?: string[],
): EntityList<Shown> {
  const offset = call.number('offset') ?? 0;
  const limit = call.number('limit');
  const data = entries.slice(offset, limit === undefined ? undefined : offset + limit).map(show);
  const end = offset + data.length;
  const hasNext = data.length > 0 && end < entries.length;
  return {
    data,
    total: entries.length,
    offset,
    limit: limit ?? entries.length,
    ...(rights && { rights }),
    ...(hasNext && { links: { next: sameRequest(call, { offset: end }) } }),
  };
}

/** Returns the URL of this request with changed parameters. The client adds the session and the token itself. */
export function sameRequest(call: Call, changes: { [name: string]: string | number }): Link {
  const query = new URLSearchParams(call.url.searchParams);
  query.delete('token');
  for (const [name, value] of Object.entries(changes)) query.set(name, String(value));
  query.sort();
  return link('GET', `${call.url.pathname}?${query}`);
}

/** For lists that are paged with an opaque cursor instead of an offset. */
export function cursorPage<Entry>(entries: readonly Entry[], limit = CURSOR_PAGE, cursor?: string) {
  const start = cursor ? readCursor(cursor) : 0;
  const data = entries.slice(start, start + limit);
  const end = start + data.length;
  return { data, ...(data.length > 0 && end < entries.length && { cursor: writeCursor(end) }) };
}

const writeCursor = (position: number) => Buffer.from(`from:${position}`).toString('base64url');

function readCursor(cursor: string): number {
  const position = /^from:(\d+)$/.exec(Buffer.from(cursor, 'base64url').toString())?.[1];
  if (!position) throw invalidParameter('cursor');
  return Number(position);
}

/** `query` is plain text, `stored` are values as stored. */
export const matches = (query: string | undefined, ...stored: (string | undefined)[]) =>
  !query || stored.some(value => toPlainText(value).toLowerCase().includes(query.trim().toLowerCase()));
