/** The top of an update, which has no title: its author and the meta line. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { getAuthorName } from '../models/author';
import type { PostModel } from '../models/PostModel';
import { PostAuthorLink } from './PostAuthorLink';
import { PostAuthorPic } from './PostAuthorPic';
import { StyledFeedHeadline } from './PostHeadline';

export const PostByline = ({ post, children }: { post: PostModel; children: ReactNode }) => (
  <Byline>
    <PostAuthorPic post={post} />
    <StyledFeedHeadline>
      <PostAuthorLink post={post}>{getAuthorName(post.data)}</PostAuthorLink>
    </StyledFeedHeadline>
    {children}
  </Byline>
);

const Byline = styled.div`
  display: flow-root;
`;
