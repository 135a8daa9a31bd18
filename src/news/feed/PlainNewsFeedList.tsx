/** Holds the place of the newer feed: it only names the posts. */
import type { Channel, Post } from '~/foundation/server/records';

export interface PlainNewsFeedListProps {
  /** Posts, or channels with their latest ones. */
  data: (Post | Channel)[];
  total: number;
  /** What scrolls; the window when absent. */
  scrollEl?: HTMLElement | null;
  /** Resolves with whether still more can be loaded. */
  loadMore: () => Promise<boolean>;
  hasMore: boolean;
}

const getPosts = (entry: Post | Channel): Post[] =>
  entry.entityType === 'post' ? [entry] : (entry.articles?.data ?? []);

export const PlainNewsFeedList = ({ data }: PlainNewsFeedListProps) => (
  <ul className="news-feed-list">
    {data.flatMap(getPosts).map(({ id, contentType, contents }) => (
      <li key={id}>
        <a href={`/content/news/${contentType.slice(0, -1)}/${id}`}>
          {we.i18n.getContent(contents)?.title || we.i18n.get('post.title')}
        </a>
      </li>
    ))}
  </ul>
);
