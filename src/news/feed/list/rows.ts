/** Selects the records of a feed that are shown as rows. */
import { type FeedRow, getPosts } from '../../queries/cachePosts';

/** Removes duplicates, which occur when a new post shifts the pages, and channels without posts. */
export const getShownRows = (rows: FeedRow[]): FeedRow[] => [
  ...new Map(rows.filter(row => getPosts([row]).length).map(row => [row.id, row])).values(),
];
