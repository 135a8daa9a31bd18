/** The kinds of news, and how large their pictures and videos show in lists. */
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

/** Where none is named, or one that the app does not know. */
export const defaultContentType = NewsContentType.Articles;

const contentTypes: readonly unknown[] = Object.values(NewsContentType);
export const isContentType = (type: unknown): type is NewsContentType => contentTypes.includes(type);

/** "articles" as part of a post's URL: "article". */
export const toSingular = (type?: string | null): string => type?.replace(/s$/, '') || 'post';
