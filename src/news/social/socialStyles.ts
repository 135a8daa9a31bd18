/** Styles of a post's counts and buttons: a bar with labels below a full post, a single row on cards. */
import { styled } from 'styled-components';

/**
 * On cards the order values leave gaps for the counts: like 1, likes count 2, comment 3, comments
 * count 4, bookmark 5, share 6. The .is-detail block sets order back to 0, so a full post keeps
 * the order of the markup. It has the same specificity as the .action-* rules and wins only
 * because it comes after them.
 */
export const StyledSocialButton = styled.button`
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  min-width: 40px;
  min-height: 40px;
  border-radius: 20px;
  color: inherit;
  font: 600 14px / 18px var(--font);

  .we-icon,
  .news-feed-post-social-action-loader {
    width: 24px;
    height: 20px;
    padding: 0;
    font-size: 20px;
  }

  /* Inserted with CSS: as text, a glyph such as "3" would count as the button's visible label. */
  .we-icon::before {
    content: attr(data-glyph);
  }

  &:disabled {
    opacity: 1;
    cursor: progress;
  }

  &[aria-checked='true'] {
    color: var(--branch-dark);
    font-weight: 700;
  }

  .mouse &:hover {
    background: var(--hover);
  }

  &.action-like {
    order: 1;
  }

  &.action-comment {
    order: 3;
  }

  &.action-bookmark {
    order: 5;
  }

  &.action-share {
    order: 6;
  }

  .is-detail & {
    flex: 1;
    order: 0;
    min-height: 44px;
    border-radius: var(--radius-field);

    @container news-post (width < 520px) {
      /* As wide as its label needs: a quarter of the row is too narrow for some. */
      flex: auto;
      flex-direction: column;
      gap: 3px;
      min-height: 56px;
      font-size: 12px;
      line-height: 16px;
    }
  }
`;

/**
 * The reading-flow makes keyboard and screen reader order follow the visual order. Below a full
 * post the side margin depends on --inset: 16px gives 8 - 16 = -8px, and without the variable it
 * is 0.
 */
export const StyledSocialButtonBar = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 4px;
  padding: 4px 0;
  border-top: 1px solid var(--hairline);
  reading-flow: flex-visual;

  .is-detail > & {
    margin: 4px calc(8px - var(--inset, 8px)) 0;
  }
`;

/**
 * On cards, display: contents dissolves the boxes of the direct children, so the counts and
 * buttons inside them become items of one flex row and their order values can interleave. The
 * .unit labels are transparent instead of display: none, which would also hide them from screen
 * readers. They are positioned absolutely to take no room in the row.
 */
export const SocialInteractionWrapperStyled = styled.div`
  margin-top: 12px;
  color: var(--text-secondary);

  .news-feed-post-social-counts {
    display: flex;
    gap: 16px;
    white-space: nowrap;
  }

  .likes,
  .comments {
    overflow: hidden;
    color: inherit;
    line-height: 40px;
    text-overflow: ellipsis;
  }

  /* On cards each count is next to its button, and its label is only for screen readers. */
  .news-feed-post > & {
    display: flex;
    margin: 2px -10px 0;
    color: var(--text-tertiary);
    font-size: 14px;
    reading-flow: flex-visual;

    > * {
      display: contents;
    }

    .likes,
    .comments {
      position: relative;
      order: 2;
      min-width: 32px;
      margin-left: -2px;
    }

    .comments {
      order: 4;
    }

    /* In a quarter-width column the comment count would wrap to a second row. */
    @container news-card (width < 180px) {
      .likes,
      .comments {
        min-width: 0;
      }
    }

    &:has(.action-like[aria-checked='true']) .likes {
      color: var(--branch-dark);
    }

    .unit {
      position: absolute;
      opacity: 0;
    }

    .action-share {
      margin-left: auto;
    }
  }
`;
