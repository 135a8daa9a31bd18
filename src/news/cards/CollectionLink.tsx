/** The link from a post to the collection that lists it. */
import { styled } from 'styled-components';
import type { Post } from '~/foundation/server/records';
import { appliesToConditions, getCollectionTitle, getParentCollection } from '../models/collections';
import { PostModel } from '../models/PostModel';
import { PostLink } from './PostLink';

/**
 * Shows the title of a post's parent collection as a link to it, by wrapping the collection in a
 * PostModel for PostLink. Nothing is rendered if there is no collection, if it has no contents or
 * if the post fails appliesToConditions().
 */
export function CollectionLink({ data }: { data: Post }) {
  const collection = getParentCollection(data);
  if (!collection?.contents || !appliesToConditions(data)) return null;
  return (
    <Line>
      <PostLink post={new PostModel(collection)} classes={['collection-link']}>
        {getCollectionTitle(collection)}
      </PostLink>
    </Line>
  );
}

const Line = styled.div`
  margin-bottom: 6px;
  font: 600 13px / 18px var(--font);

  > a {
    color: var(--branch-dark);
  }
`;
