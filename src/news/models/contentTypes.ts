/** Content types of news, and the size of their media in lists. */
import type { NewsContentType as ContentType, PrimaryMedia } from '~/foundation/server/records';

export const NewsContentType = {
  Articles: 'articles',
  Pictures: 'pictures',
  Updates: 'updates',
} as const satisfies Record<string, ContentType>;
export type NewsContentType = ContentType;

export const PrimaryMediaLayout = {
  Small: 'small',
  Big: 'big',
  BigFirst: 'big-first',
} as const satisfies Record<string, PrimaryMedia>;
export type PrimaryMediaLayout = PrimaryMedia;

/** Used if the type is missing or unknown. */
export const defaultContentType = NewsContentType.Articles;

const contentTypes: readonly unknown[] = Object.values(NewsContentType);
export const isContentType = (type: unknown): type is NewsContentType => contentTypes.includes(type);

/** Converts "articles" to "article", as used in post URLs. */
export const toSingular = (type?: string | null): string => type?.replace(/s$/, '') || 'post';
