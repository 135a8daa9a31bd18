/** Search requests and their results. */
import type { Html, IconRecord, Id, Timestamp } from './common';

export type SearchType = 'content' | 'installation' | 'launchpadApp' | 'post' | 'user';
export interface SearchRequest {
  types: SearchType[]; // "content" is only combined with "launchpadApp"
  limit: number;
  q?: string;
  cursor?: string;
  sort?: { type: 'relevance' | 'recent' | 'alphabetical'; asc?: boolean }[];
  filters?: { newsChannel?: Id[]; author?: Id[]; updatedAt?: { from?: Timestamp; to?: Timestamp } };
  include?: { filterSuggestions?: boolean; filterDescriptions?: boolean };
}
export interface SearchResult {
  entries: SearchEntry[];
  total: number;
  cursor?: string; // only while more entries exist
  request: SearchRequest; // the request with `q` and the sort order and filters that were applied
  nextRequest: SearchRequest; // always set, also on the last page: changing the sort order starts from it
  filterSuggestions?: { [key: string]: FilterValue[] }; // keys newsChannel, author
  filterDescriptions?: { [key: string]: { [id: string]: FilterValue } };
}
export interface FilterValue {
  id: Id;
  title: string;
}
export interface SearchEntry {
  id: Id;
  type: 'installation' | 'launchpadApp' | 'post' | 'user';
  title: Html;
  link: string; // app path or external URL; for a user "/profile/<id>"
  content?: Html;
  breadcrumbs?: { title: string; link: string }[];
  updatedAt?: Timestamp;
  image?: IconRecord;
  icon?: { char: string };
  authorId?: Id; // for users: whose avatar to show
  enforceNewWindow?: boolean; // only for launchpad apps
}
