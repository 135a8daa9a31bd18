/** A channel on a dashboard: its title, latest posts and a link to older ones. */
import { memo, useContext, useMemo } from 'react';
import { styled } from 'styled-components';
import type { Channel } from '~/foundation/server/records';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { ChannelModel } from '../models/ChannelModel';
import { defaultContentType, isContentType } from '../models/contentTypes';
import { StyledSpacer } from './cardStyles';
import { FeedListOptionsContext } from './FeedListOptionsContext';
import { PostCard } from './PostCard';

/**
 * Lays out one channel from its record, with the headline and the archive link switched by the
 * list's context. Posts come from the channel's own articles, and each card gets its index within
 * the channel, so the first post of every channel counts as first. The archive link appears only
 * if the total exceeds the posts shown: with 3 of 12 it is built from the channel's id, the
 * content type and the number 3.
 */
export const ChannelBlock = memo(function ChannelBlock({ data }: { data: Channel }) {
  const { channelHeadlines, showArchiveLink } = useContext(FeedListOptionsContext);
  // Cards get the channel without its posts. The copy is memoized because PostCard is a memo
  // component: a new object in each render would make the cards render again.
  const channel = useMemo(() => ({ ...data, articles: undefined }), [data]);
  const { id, title, link, contentType, articles } = new ChannelModel(data);
  const posts = articles?.data ?? [];
  const type = isContentType(contentType) ? contentType : defaultContentType;
  return (
    <Block className={`news-feed-channel channel-${id} type-${type}`} aria-label={title}>
      {channelHeadlines && (
        <h2 className="news-feed-channel-headline">
          <a className="internal-link" href={link}>
            {title}
            <Icon char={IconChar.rightArrow} />
          </a>
        </h2>
      )}
      <div className="news-feed-channel-posts">
        {posts.map((post, index) => (
          <StyledSpacer key={post.id} className={index ? undefined : 'is-first'}>
            <PostCard data={post} channel={channel} index={index} />
          </StyledSpacer>
        ))}
      </div>
      {showArchiveLink && (articles?.total ?? 0) > posts.length && (
        <a className="internal-link archive-link" href={ChannelModel.getChannelLink(id, type, posts.length)}>
          <Icon char={IconChar.leftArrow} />
          {we.i18n.get(`feed.archive.${type}`)}
        </a>
      )}
    </Block>
  );
});

/**
 * The picture grid avoids a gap at its end: the first post spans both columns, and so does the
 * last one if the number of posts is even. Of 4 posts, the second and third share a row and the
 * fourth fills its own; of 5, the last two share a row.
 */
const Block = styled.article`
  padding-bottom: 16px;

  .news-feed-channel-headline {
    margin: -8px 0 4px;
    font: 700 18px / 24px var(--font);

    a {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 40px;
      padding: 0 4px;
      color: inherit;
    }

    .we-icon {
      color: var(--branch-dark);
    }
  }

  > .archive-link {
    display: flex;
    gap: 6px;
    align-items: center;
    width: fit-content;
    min-height: 40px;
    margin: 12px auto 0;
    padding: 0 14px;
    border-radius: 20px;
    font-weight: 600;
  }

  .mouse & > .archive-link:hover {
    background: var(--branch-tint);
    text-decoration: none;
  }

  /* After the first one, pictures are shown in two columns. */
  @container news-card (width >= 560px) {
    &.type-pictures > .news-feed-channel-posts {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      column-gap: 12px;

      > .is-first,
      > :last-child:nth-child(even) {
        grid-column: 1 / -1;
      }

      .news-feed-post {
        height: 100%;
      }
    }
  }
`;
