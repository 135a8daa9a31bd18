/** Author, channel and publication date of a post. */
import { Fragment } from 'react';
import { formatDate } from '~/ui/util/text/dates';
import { DetailStyledMeta } from '../../cards/detailStyles';
import { PostAuthorLink } from '../../cards/PostAuthorLink';
import { PostChannelLink } from '../../cards/PostChannelLink';
import { getOriginalID } from '../../feed/renderer/parts';
import type { PostModel } from '../../models/PostModel';

/**
 * Passed as the values of the translated sentence, so that the markers are still in the result and
 * can be exchanged for components. The position in this list matches the position in `values`.
 */
const PLACEHOLDERS = ['{0}', '{1}', '{2}'];

export function DetailMeta({ post }: { post: PostModel }) {
  const { authorName, published, updated, channelTitle } = post;
  const date = formatDate(published ?? updated, { dateTimeSeparator: we.i18n.get('post.meta.date.at') });
  // Gives `post.meta.author.published` for a published post with an author and `post.meta.draft`
  // for a draft without one.
  const key = `post.meta${authorName ? '.author' : ''}${published ? '.published' : '.draft'}` as const;
  const values = [
    <PostAuthorLink key="author" post={post}>
      {authorName}
    </PostAuthorLink>,
    <PostChannelLink key="channel" post={post} />,
    date,
  ];
  const originalID = getOriginalID(post.data);
  // The capturing group keeps the markers in the result: "{0} in {1}" becomes "", "{0}", " in ",
  // "{1}" and "". A part that is no marker has index -1, finds no value and is output as it is. A
  // translation can therefore order the values freely.
  const parts = we.i18n.get(key, PLACEHOLDERS).split(/(\{\d\})/);
  return (
    <DetailStyledMeta className="news-detail-post-meta">
      {originalID && <div className="original-id">{we.i18n.get('post.original-id', [originalID])}</div>}
      {channelTitle
        ? parts.map((part, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a sentence keep their order.
            <Fragment key={index}>{values[PLACEHOLDERS.indexOf(part)] ?? part}</Fragment>
          ))
        : date}
    </DetailStyledMeta>
  );
}
