/** Styles of a post's full view: the article and its meta line. */
import { styled } from 'styled-components';

/**
 * Styles a post's full view, where the article's padding follows from a single variable that is
 * smaller on compact screens.
 */
export const DetailStyledMeta = styled.div`
  margin-top: 24px;
  color: var(--text-tertiary);
  font: var(--font-meta);

  a {
    color: var(--branch-dark);
    font-weight: 600;
  }
`;

/**
 * An inset of 32px gives 28px above and below; the compact 18px gives 14px. The article is also a
 * size container, "news-post", for the elements inside it.
 */
export const StyledPost = styled.article`
  --inset: 32px;

  container: news-post / inline-size;
  padding: calc(var(--inset) - 4px) var(--inset);
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
  color: var(--text);

  .compact & {
    --inset: 18px;
  }

  &.with-social-actions {
    padding-bottom: 0;
  }

  > header .news-feed-post-headline {
    font: var(--font-post-title);
  }

  .news-detail-post-content {
    margin-top: 22px;
  }
`;
