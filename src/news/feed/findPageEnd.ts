/** Finds where a reloaded first page ends in the list that was loaded before. */
import type { FeedRow } from '../queries/cachePosts';

/** Publishing a post again changes its key, as it moves to the top. */
export const getRowKeys = (rows: FeedRow[]): string[] =>
  rows.map(({ id, published }) => `${id} ${published}`);

/** Returns the index of the page's last row that has not moved, or -1. */
export const findPageEnd = (page: string[], loaded: string[]): number =>
  page.map(key => loaded.indexOf(key)).findLast(index => index >= 0) ?? -1;
