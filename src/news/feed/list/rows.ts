/** Which records of a feed become rows. */
import { type FeedRow, getPosts } from '../../queries/cachePosts';

/** A post published meanwhile shifts the pages, so that the next one repeats a row. Channels need a post to show. */
export const getShownRows = (rows: FeedRow[]): FeedRow[] => [
  ...new Map(rows.filter(row => getPosts([row]).length).map(row => [row.id, row])).values(),
];
