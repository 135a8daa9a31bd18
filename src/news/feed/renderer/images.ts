/** Renders the picture of a card: chooses its variant and size, and loads it. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { retryWhileShown } from '~/foundation/runtime/retryLoads';
import type { ImageVariant, ImageVariants, Post } from '~/foundation/server/records';
import { MediaServerImage, type Size } from '~/ui/media/MediaServerImage';
import { cssUrl } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { preloadImg } from '~/ui/util/ui/images/load';
import { getArticleImageSize } from '~/ui/util/ui/images/sizes';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { refusesPictures } from '~/ui/written/pictures';
import { getAuthorLike, getAuthorName } from '../../models/author';
import { NewsContentType } from '../../models/contentTypes';
import type { FeedRenderer } from './FeedRenderer';
import { type CardType, getCardType, getContents, getContentType, isClassic } from './parts';

const PLACEHOLDER_WIDTH = 30;
const WHITE = 'ffffff';

const { getPreviewSize, resizeImage } = MediaServerImage;

/**
 * Picks the record and the variant for both getPostImageURL and _getPostImage, so the two agree on
 * the picture. A returned variant of undefined means that the card shows none.
 */
function findVariant(renderer: FeedRenderer, post: Post, type: CardType, isEnlarged: boolean) {
  const { feedImage, image } = getContents(post);
  // Outside the full post a feedImage wins over image; the full post looks at image alone.
  const record: ImageVariants | undefined = (renderer.type !== 'postView' && feedImage) || image;
  const isFirst = isEnlarged || (renderer.type === 'posts' && type === NewsContentType.Pictures);
  // Yields one of four keys: wide, compact, wide_first or compact_first. A list of picture posts
  // on a compact screen, for example, asks for compact_first.
  const name = `${App.isCompact ? 'compact' : 'wide'}${isFirst ? '_first' : ''}` as const;
  const isCrop = !isClassic() && !!record?.crop;
  // A crop beats the named variants whatever the screen or card size. There is no fall-back
  // between names: if the record lacks the one asked for, the variant is undefined.
  const variant = isClassic() ? record?.original : (record?.crop ?? record?.[name]);
  // The check gets every variant of the record, not just the chosen one, so a single refused
  // address hides the picture even if another variant would be displayed.
  const isRefused = refusesPictures(getContentType(post.channel), Object.values(record ?? {}));
  return { variant: isRefused ? undefined : variant, isCrop };
}

/** Returns the stored URL of the variant that the card shows. */
export function getPostImageURL(this: FeedRenderer, post: Post, isEnlarged = false): string | undefined {
  // This is the address as stored, while _getPostImage may request a resized one made from it.
  return findVariant(this, post, getCardType(post), isEnlarged).variant?.url;
}

interface Picture {
  url: string;
  /** URL of a tiny version, which loads quickly. */
  placeholder?: string;
  /** Displayed size; undefined for pictures without dimensions. */
  size?: Size;
  label: string;
}

export function _getPostImage(
  this: FeedRenderer,
  post: Post,
  type: CardType,
  isEnlarged: boolean,
): HTMLElement | null {
  const { variant, isCrop } = findVariant(this, post, type, isEnlarged);
  if (!variant?.url) return null;
  const isPostView = this.type === 'postView';
  const isPictureChannel = getContentType(post.channel) === NewsContentType.Pictures;
  // Decides the size of the box, not the variant: findVariant has chosen that already. In lists,
  // posts of picture channels count as large unless allowSmallPicturePosts is set.
  const isLarge =
    isEnlarged || (this.type === 'posts' && !this.options.allowSmallPicturePosts && isPictureChannel);
  const picture: Picture = {
    ...scaleTo(variant, getArticleImageSize(type, isPostView, isLarge)),
    label: getLabel(post, isPostView),
  };

  // An img needs known dimensions to reserve its space, so pictures without them become a figure,
  // whose size comes from the style sheet.
  const isImg = picture.size && (isPostView || isEnlarged || (isPictureChannel && App.isCompact));
  const element = isImg ? createImg(picture, isPostView) : createFigure(picture, isCrop);
  // On mobile the card itself is the link, and a link must not contain another one; the full post
  // needs no link to itself.
  if (isPostView || App.isMobile) return element;
  const link = this._getLink(post, type);
  link.classList.add('image-link');
  // Replaces the 0 set by _getLink, so the Tab key skips this link.
  link.tabIndex = -1;
  link.append(element);
  return link;
}

function scaleTo({ url, width, height }: ImageVariant, box: Size): Omit<Picture, 'label'> {
  // Without both dimensions nothing can be scaled: the stored address is used as it is, with
  // neither size nor placeholder.
  if (typeof width !== 'number' || typeof height !== 'number') return { url };
  const size = getPreviewSize(width, height, box.width, box.height);
  // The placeholder is 30 wide and takes its height from the displayed size, rounded to whole
  // pixels. A picture shown at 700 by 394 gets 30 * 394 / 700 = 16.9, so 17.
  return {
    size,
    url: resizeImage(url, { ...size, cMode: 'limit', adjustToRetina: true, bg: WHITE }),
    placeholder: resizeImage(url, {
      cMode: 'fill',
      width: PLACEHOLDER_WIDTH,
      height: Math.round((PLACEHOLDER_WIDTH * size.height) / size.width),
      bg: WHITE,
    }),
  };
}

function getLabel(post: Post, isPostView: boolean): string {
  const { imageCaption, feedTitle, title } = getContents(post);
  // The caption comes first, then the feed title except in the full post, then the title.
  return toPlainText(imageCaption || (!isPostView && feedTitle) || title);
}

function createImg({ url, placeholder = url, size, label }: Picture, isPostView: boolean): HTMLElement {
  const image = domUtil.createEl('img', null, null, {
    ...size,
    alt: isPostView ? `${we.i18n.get('PhotoSwipe.controls.fullscreen')}: ${label}` : label,
    tabindex: isPostView ? 0 : -1,
    role: isPostView ? 'button' : null,
  });
  // The placeholder's aspect ratio is only approximate, so the text below would move.
  if (size) image.style.aspectRatio = `${size.width} / ${size.height}`;
  // A picture loaded before is set directly, which avoids showing the placeholder again.
  if (we.cacheMgr.imageCached(url)) image.src = url;
  else {
    image.src = placeholder;
    // Lets code that copies the markup meanwhile load the full picture.
    image.dataset.originalSrc = url;
    // On failure the function hands itself to retryWhileShown, which can then start the same load
    // again. The image keeps its placeholder and data-original-src until a load succeeds.
    const load = () =>
      preloadImg(url, (_image, isLoaded) => {
        if (!isLoaded) return retryWhileShown(image, load);
        we.cacheMgr.cacheImage(url);
        image.src = url;
        image.removeAttribute('data-original-src');
      });
    load();
  }
  const frame = domUtil.createEl('div', 'post-image');
  frame.append(image);
  return frame;
}

/** Its size is set by the style sheet. */
function createFigure({ url, placeholder, label }: Picture, isCrop: boolean): HTMLElement {
  const figure = domUtil.createEl('figure', 'post-image', null, {
    'aria-label': label || null,
    tabindex: -1,
  });
  // CSS paints the first background on top, so the full picture covers the placeholder as soon as
  // it has loaded. flatMap leaves out a missing placeholder.
  figure.style.backgroundImage = [url, placeholder]
    .flatMap(address => (address ? cssUrl(address) : []))
    .join(', ');
  // A crop is shown whole, even if that leaves part of the box empty; other pictures fill the box
  // and may lose their edges.
  figure.style.backgroundSize = isCrop ? 'contain' : 'cover';
  if (isCrop) figure.classList.add('detail-crop');
  return figure;
}

/** Updates show their author's picture. */
export function _getAuthorImage(this: FeedRenderer, post: Post): HTMLElement {
  const link = this._getAuthorLink(post);
  link.tabIndex = -1;
  // A link with only a picture needs a name for screen readers. Without an author there is none to
  // give, so the element is hidden from them.
  if (post.author) link.setAttribute('aria-label', getAuthorName(post));
  else link.setAttribute('aria-hidden', 'true');
  link.append(getUserPic(getAuthorLike(post), App.isCompact ? 40 : 45));
  return link;
}
