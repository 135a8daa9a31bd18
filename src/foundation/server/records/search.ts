/** Search requests and their results. */
import type { Html, IconRecord, Id, Timestamp } from './common';

export type SearchType = 'content' | 'installation' | 'launchpadApp' | 'post' | 'user';
export interface SearchRequest {
  types: SearchType[]; // "content" stands only beside "launchpadApp"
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
  request: SearchRequest; // echo with q and the sort and filters applied
  nextRequest: SearchRequest; // always present, also on the last page: re-sorting starts from it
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
  link: string; // app path or outside address; a user's is "/profile/<id>"
  content?: Html;
  breadcrumbs?: { title: string; link: string }[];
  updatedAt?: Timestamp;
  image?: IconRecord;
  icon?: { char: string };
  authorId?: Id; // users: whose avatar to show
  enforceNewWindow?: boolean; // launchpad apps
}
