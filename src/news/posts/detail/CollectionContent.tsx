/** The text of a collection and the cards of its posts. */
import { styled } from 'styled-components';
import { RichText } from '~/content/richText/RichText';
import { PostCard } from '../../cards/PostCard';
import { getCollectionPosts } from '../../models/collections';
import type { PostModel } from '../../models/PostModel';

export function CollectionContent({ post }: { post: PostModel }) {
  // Works on the content of the shown localization. What is rendered as text is the `content`
  // returned here, not the original, while the posts become cards below it.
  const { posts, content } = getCollectionPosts(post.data, post.localization.content);
  return (
    <>
      <RichText content={content} contentType={post.contentType} lang={post.lang} />
      <List className="post-collection">
        {posts.map((child, index) => (
          <PostCard key={child.id} data={child} index={index} inCollection />
        ))}
      </List>
    </>
  );
}

/**
 * The named container lets styles inside it respond to the width of this list instead of the
 * window. `minmax(0, 1fr)` allows the column to become narrower than its content.
 */
const List = styled.div`
  container: news-card / inline-size;
  display: grid;
  grid-template-columns: minmax(0, 1fr);
  gap: 12px;
  margin-top: 20px;

  > .news-feed-post {
    border: 1px solid var(--hairline);
    box-shadow: none;
  }
`;
