/** Full view of a journey post: title, content and delivery date. */
import { styled } from 'styled-components';
import { RichText } from '~/content/richText/RichText';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { formatDate } from '~/ui/util/text/dates';
import { DetailStyledMeta, StyledPost } from '../../cards/detailStyles';
import { StyledFeedHeadline } from '../../cards/PostHeadline';
import type { JourneyPost } from './JourneyPost';

/**
 * Title and content are left out when empty, but the footer with the date remains. The title is
 * inserted as text, whereas the content is markup that the `JourneyPost` constructor has already
 * passed through `sanitize`.
 */
export function JourneyPostDetail({ post }: { post: JourneyPost }) {
  return (
    <FullscreenPreviewWrapper>
      <Article className="journey-post-detail" tabIndex={0}>
        {post.title && (
          <header>
            <StyledFeedHeadline className="journey-post-headline" dir="auto">
              {post.title}
            </StyledFeedHeadline>
          </header>
        )}
        {post.content && <RichText content={post.content} />}
        <footer>
          <JourneyPostMeta post={post} />
        </footer>
      </Article>
    </FullscreenPreviewWrapper>
  );
}

function JourneyPostMeta({ post: { isPreview, receivedAt } }: { post: JourneyPost }) {
  const dateTimeSeparator = we.i18n.get('post.meta.date.at');
  // A preview shows the current time, as a post that has not been delivered has no `receivedAt`;
  // `isPreview` is true in that case too. `relative: false` is passed for previews and delivered
  // posts alike.
  const date = formatDate(isPreview ? new Date() : receivedAt, { relative: false, dateTimeSeparator });
  return (
    <DetailStyledMeta className="journey-post-meta">
      <p>
        {we.i18n.get('journeys.post.meta.received')}
        <time dateTime={receivedAt}>{date}</time>
      </p>
    </DetailStyledMeta>
  );
}

/**
 * Leaves at least 16px on either side: in a container 360px wide the article takes 328px. In the
 * compact layout it fills the width and loses its margins and rounded corners.
 */
const Article = styled(StyledPost)`
  width: min(100% - 32px, var(--reading-width));
  margin: 16px auto;

  .compact & {
    width: 100%;
    margin: 0;
    border-radius: 0;
  }

  .journey-post-headline {
    margin-bottom: 20px;
    font: var(--font-post-title);
  }
`;
