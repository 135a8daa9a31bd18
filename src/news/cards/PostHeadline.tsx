/** The title of a post, by default as a link to it. */
import { styled } from 'styled-components';
import type { PostModel } from '../models/PostModel';
import { PostLink } from './PostLink';

/**
 * Renders the title with the post's language and automatic text direction, inside a PostLink
 * unless renderWithoutLink is set, and nothing if there is no title.
 */
interface PostHeadlineProps {
  post: PostModel;
  renderWithoutLink?: boolean;
}

export function PostHeadline({ post, renderWithoutLink }: PostHeadlineProps) {
  const { title, lang } = post;
  if (!title) return null;
  return (
    <StyledFeedHeadline className="news-feed-post-headline" lang={lang} dir="auto">
      {renderWithoutLink ? title : <PostLink post={post}>{title}</PostLink>}
    </StyledFeedHeadline>
  );
}

/**
 * PostByline also uses this for the author's name, so changes here affect both.
 */
export const StyledFeedHeadline = styled.h2`
  font: var(--font-card-title);
  overflow-wrap: anywhere;
  text-wrap: wrap;

  a {
    color: inherit;
  }
`;
