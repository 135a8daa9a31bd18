/** The short line above a post's headline. */
import { styled } from 'styled-components';
import type { PostModel } from '../models/PostModel';

/**
 * Renders the kicker marked with the post's language, or nothing if it is missing or empty; its
 * direction follows from the text itself.
 */
export function PostKicker({ post: { kicker, lang } }: { post: PostModel }) {
  if (!kicker) return null;
  return (
    <StyledKicker className="news-feed-post-kicker" lang={lang} dir="auto">
      {kicker}
    </StyledKicker>
  );
}

export const StyledKicker = styled.div`
  color: var(--branch-dark);
  font: italic 600 13px / 18px var(--font);
`;
