/** App URLs of posts and channels. They keep the current page's query. */
import type { Id } from '~/foundation/server/records';
import { toSingular } from './contentTypes';

export const getPostPath = (id: Id, type?: string | null) => `/content/news/${toSingular(type)}/${id}`;

export const getChannelPath = (id: Id, type: string, offset: number | string) =>
  `/content/news/archive/${id}/${type}/${offset}`;

export const withQuery = (path: string) => path + window.location.search;
