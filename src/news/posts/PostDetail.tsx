/** The full view of a post with all its actions. Renders the latest record from the store, or its translation. */
import { useState } from 'react';
import { useDispatch } from 'react-redux';
import { styled } from 'styled-components';
import { ContentTranslationToggle } from '~/content/ContentTranslationToggle';
import { RichText } from '~/content/richText/RichText';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Post } from '~/foundation/server/records';
import { updatePost } from '~/foundation/state/store/posts';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { classNames } from '~/ui/util/classNames';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitizeURL } from '~/ui/util/ui/links';
import { CardMeta } from '../cards/CardMeta';
import { CollectionLink } from '../cards/CollectionLink';
import { StyledPost } from '../cards/detailStyles';
import { PostBadges } from '../cards/PostBadge';
import { PostByline } from '../cards/PostByline';
import { PostHeadline } from '../cards/PostHeadline';
import { PostKicker } from '../cards/PostKicker';
import { PostMedia } from '../cards/PostMedia';
import { PostMediaBox } from '../cards/PostMediaBox';
import { PostTeaser } from '../cards/PostTeaser';
import { useStoredPost } from '../cards/useStoredPost';
import { NewsContentType } from '../models/contentTypes';
import { PostModel } from '../models/PostModel';
import { countSocialActions, PostSocialActions } from '../social/PostSocialActions';
import { AcknowledgeButton } from './detail/AcknowledgeButton';
import { CollectionBox } from './detail/CollectionBox';
import { CollectionContent } from './detail/CollectionContent';
import { DetailMeta } from './detail/DetailMeta';
import { isCollection } from './postView/shownPost';

/**
 * Renders a post from its stored record, from the header with badges and headline down to the
 * social actions. The record passes through two layers: the latest version comes from the store,
 * and a translation, if the user has asked for one, is laid over it locally. The result is wrapped
 * in a model for most parts, while the toggle for translations and the collection box get the
 * plain record. The toggle hands back another version of the post, which either becomes the local
 * translation or goes to the store. The kind of content decides which parts appear.
 */
export interface PostDetailOptions {
  /** If false, galleries are expanded initially. */
  collapseGalleries?: boolean;
}

interface PostDetailProps {
  data: Post;
  options?: PostDetailOptions;
}

/** Keeps the translation apart from the store, where a reload would replace it and the cards would show it. */
function useTranslation(stored: Post) {
  const dispatch = useDispatch();
  // Undefined means that the stored record is shown as it is.
  const [translation, setTranslation] = useState<Post>();
  // Another post, or a newer text of this one.
  if (translation && (translation.id !== stored.id || stored.updated > translation.updated))
    setTranslation(undefined);

  const show = (other: Post) => {
    // A record that offers a way back to the original is itself a translation. One without this
    // link is the original.
    const isTranslation = linksStore.hasAction(other, 'original');
    // Returning to the original clears the translation, so the stored record shows through again.
    setTranslation(isTranslation ? other : undefined);
    // The original may be newer than the stored record, so it is saved. If it comes without its
    // channel, the known one is kept, since saving must not lose it.
    if (!isTranslation) dispatch(updatePost({ ...other, channel: other.channel ?? stored.channel }));
  };
  // The actions stay those of the stored record, which follows the user's changes. Just the way
  // back to the original is taken from the translation.
  const links = { ...stored.links, original: translation?.links.original };
  // Apart from contents and links, everything still comes from the store. If a like raises the
  // count from 3 to 4, the translated post shows 4 as well.
  return [translation ? { ...stored, contents: translation.contents, links } : stored, show] as const;
}

export function PostDetail({ data, options: { collapseGalleries } = {} }: PostDetailProps) {
  // The order of the two hooks matters: the latest stored record is found first, and the
  // translation is then compared with it and laid over it. The other way round, a translation
  // would be replaced by the stored text.
  const [record, showOther] = useTranslation(useStoredPost(data));
  // Built anew from the record with each rendering, so the model cannot lag behind the store or
  // the translation.
  const post = new PostModel(record);
  // Updates have no media at the top and no details below the text. Their author and date belong
  // to the header.
  const isUpdate = post.contentType === NewsContentType.Updates;
  // The link below the text appears only if a URL is left after this step. A post without a source
  // therefore has none.
  const sourceURL = sanitizeURL(post.source?.externalLink);
  return (
    <Post
      className={classNames('news-detail-post', countSocialActions(post, true) > 0 && 'with-social-actions')}
      data-post-id={post.id}
    >
      {!post.published && <div className="draft-banner">{we.i18n.get('post.draft')}</div>}
      <Head post={post} />
      <FullscreenPreviewWrapper key={post.id}>
        {!isUpdate && <PostMedia post={post} isDetail />}
        <div className="news-detail-post-content" dir="auto">
          {isCollection(record) ? (
            <CollectionContent post={post} />
          ) : (
            <RichText
              content={post.content}
              contentType={post.contentType}
              lang={post.lang}
              collapseGalleries={collapseGalleries}
            />
          )}
          <PostMediaBox post={post} collapsible collapsed={collapseGalleries} />
        </div>
      </FullscreenPreviewWrapper>
      {sourceURL && (
        <a className="external" href={sourceURL} target="_blank" rel="noopener noreferrer">
          <Icon char={IconChar.url} />
          {we.i18n.get('post.external-link')}
        </a>
      )}
      <AcknowledgeButton post={post} />
      <ContentTranslationToggle data={record} onRefresh={showOther} />
      {!isUpdate && <DetailMeta post={post} />}
      <CollectionBox data={record} />
      <PostSocialActions post={post} isDetail />
    </Post>
  );
}

/** Updates show their author instead of a title. The title of a picture post is its text. */
function Head({ post }: { post: PostModel }) {
  const { contentType, localization } = post;
  // Converted before it is tested, so a subtitle without any readable text leaves no empty
  // paragraph.
  const subtitle = toPlainText(localization.subtitle);
  // Defined by exclusion: whatever is neither an update nor a picture post gets a headline and,
  // where present, a subtitle and a teaser.
  const isArticle = contentType !== NewsContentType.Updates && contentType !== NewsContentType.Pictures;
  // Without badges and kicker, a picture post has no use for a header, as its title is already
  // shown as the text.
  if (contentType === NewsContentType.Pictures && !post.hasBadges && !post.kicker) return null;
  return (
    <header>
      <CollectionLink data={post.data} />
      <PostBadges post={post} />
      <PostKicker post={post} />
      {contentType === NewsContentType.Updates && (
        <PostByline post={post}>
          <CardMeta post={post} withChannel />
        </PostByline>
      )}
      {isArticle && <PostHeadline post={post} renderWithoutLink />}
      {isArticle && subtitle && (
        <p className="subtitle" lang={post.lang} dir="auto">
          {subtitle}
        </p>
      )}
      {isArticle && localization.teaser !== localization.content && <PostTeaser post={post} isDetail />}
    </header>
  );
}

/**
 * Shares its name with the imported record type. TypeScript keeps types and values apart, so Post
 * means this component in JSX and the record in annotations. The constant may stand below its use,
 * because the component is rendered after the module has been evaluated. Negative margins cancel
 * the inset of the card, so that the draft banner and media reach its edges, and a padding of the
 * same size brings text back into line.
 */
const Post = styled(StyledPost)`
  > .draft-banner {
    margin: calc(4px - var(--inset)) calc(0px - var(--inset)) 16px;
    padding: 10px var(--inset);
    border-radius: var(--radius-card) var(--radius-card) 0 0;
    background: var(--highlight-ground);
    color: var(--highlight);
    font-weight: 600;
  }

  > header > .subtitle {
    margin-top: 4px;
    font: var(--font-card-title);
  }

  /* Media span the full width of the card. Their frame's height is a percentage of the parent's width. */
  .news-detail-post-image-wrapper {
    margin: 22px calc(0px - var(--inset)) 0;

    > figcaption {
      padding: 0 var(--inset);
    }

    img:focus-visible {
      outline-offset: -3px;
    }
  }

  .news-detail-post-video {
    height: auto;
    aspect-ratio: 16 / 9;
    margin: 22px calc(0px - var(--inset)) 0;
    padding: 0;
  }

  > :first-child > .news-detail-post-image-wrapper {
    margin-top: calc(4px - var(--inset));

    > figure {
      border-radius: var(--radius-card) var(--radius-card) 0 0;
    }
  }

  > .external {
    display: inline-flex;
    gap: 6px;
    align-items: center;
    min-height: 40px;
    font-weight: 600;
  }
`;
