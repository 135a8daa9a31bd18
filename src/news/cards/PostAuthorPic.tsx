/** The round picture of a post's author. */

import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { getOuterMarkup, withMarkup } from '~/foundation/app/markup';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { getAuthorLike, getAuthorName } from '../models/author';
import type { PostModel } from '../models/PostModel';
import { PostAuthorLink } from './PostAuthorLink';

/**
 * Renders the picture built by getUserPic() as markup inside a link to the author, or in a plain
 * span for demo content. The link is left out of the tab order, and without author and source
 * nothing is rendered.
 */
export function PostAuthorPic({ post }: { post: PostModel }) {
  if (!post.author && !post.source) return null;
  const name = post.authorName ?? getAuthorName(post.data);
  // Later spreads win: in demo content the source's data covers the author's, and the id and first
  // name are then set in any case.
  const person = post.isDemoContent
    ? { ...post.author, ...getAuthorLike({ source: post.source }), id: 'demo', firstName: name }
    : (post.author ?? { firstName: name });
  const picture = getOuterMarkup(getUserPic(person, App.isCompact ? 40 : 45));
  return (
    <StyledAuthorPicContainer className="news-feed-post-author">
      {post.isDemoContent ? (
        <span className="feed-post-author-dummy" {...withMarkup(picture)} />
      ) : (
        <PostAuthorLink post={post} content={picture} title={name} tabIndex={-1} />
      )}
    </StyledAuthorPicContainer>
  );
}

export const StyledAuthorPicContainer = styled.div`
  float: left;
  margin-right: 12px;

  @container news-card (width < 240px) {
    float: none;
    margin: 0 0 8px;
  }

  > * {
    display: flex;
  }
`;
