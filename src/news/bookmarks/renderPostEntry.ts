/** Renders a post as a compact list entry: thumbnail, title and the beginning of its text. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Post, PostContents } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { createAppLink, createIcon, createTextEl } from '~/ui/util/elements';
import { cssUrl } from '~/ui/util/inertHtml';
import { limitText, toPlainText } from '~/ui/util/text/plainText';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { refusesPictures } from '~/ui/written/pictures';
import { getAuthorLike, getAuthorName } from '../models/author';
import { NewsContentType } from '../models/contentTypes';

/**
 * Fills the element it is given instead of creating one. The content type, Articles if the post
 * has none, decides the parts: updates get the author's picture and name, the other types a
 * thumbnail or icon and their title. The helpers for the author picture and the preview return
 * null if there is nothing to show, and the classes no-image and without-content record that on
 * the element.
 */
const THUMBNAIL_SIZE = 48;

/** With `path`, the title is a link. */
export function renderPostEntry(element: HTMLElement, post: Post, path?: string): HTMLElement {
  const type = post.channel?.contentType || NewsContentType.Articles;
  const isUpdate = type === NewsContentType.Updates;
  const contents: PostContents = we.i18n.getContent(post.contents) ?? {};
  const thumbnail = isUpdate ? renderAuthorPicture(post) : renderThumbnail(contents, type);
  const preview = renderPreview(contents, type);
  element.classList.add(`post-type-${type}`);
  element.classList.toggle('no-image', !thumbnail);
  element.classList.toggle('without-content', !preview);
  Object.assign(element.dataset, { postId: post.id, postType: type });
  if (thumbnail) {
    thumbnail.classList.add('post-image');
    element.append(thumbnail);
  }

  const title = domUtil.createEl('span', 'post-title', null, { dir: 'auto' });
  title.append(
    isUpdate
      ? createTextEl('span', 'post-author', getAuthorName(post), {
          'data-author-id': post.author?.id ?? null,
        })
      : // Pictures may come without a title, and the link needs a text.
        toPlainText(contents.feedTitle || contents.title) || getAuthorName(post),
  );
  const body = domUtil.createEl('div', 'post-content', null, null, element);
  // appendChild() returns the new link, so the title goes into the link, or straight into the body
  // if there is no path.
  (path ? body.appendChild(createAppLink(path)) : body).append(title);
  if (preview) body.append(preview);
  return element;
}

function renderAuthorPicture(post: Post): HTMLElement | null {
  if (!post.author && !post.source?.name) return null;
  return getUserPic(getAuthorLike(post), App.isMobile ? 36 : 42);
}

function renderThumbnail({ feedImage, image }: PostContents, type: string): HTMLElement {
  const isClassic = !!App.getWhitelabelOption('velmarkAdjustments');
  // A feedImage replaces image as a whole: if it has none of the wanted variants, image is not
  // tried and the icon appears.
  const variants = feedImage ?? image;
  const url = (isClassic ? variants?.original : (variants?.crop ?? variants?.compact))?.url;
  const isShown = url && !refusesPictures(type, Object.values(variants ?? {}));
  const figure = domUtil.createEl('figure', isShown ? 'with-image' : 'with-icon');
  if (isShown) {
    const size = { width: THUMBNAIL_SIZE, height: THUMBNAIL_SIZE };
    figure.classList.toggle('classic-ratio', isClassic);
    figure.style.backgroundImage = cssUrl(
      MediaServerImage.resizeImage(url, { ...size, cMode: 'limit', adjustToRetina: true }),
    );
    return figure;
  }
  const glyph = type === NewsContentType.Pictures ? IconChar.picture : IconChar.article;
  // appendChild() returns the icon, so the classes are set on it and not on the figure.
  figure.appendChild(createIcon(glyph)).classList.add(`we-icon-${glyph}`, 'post');
  return figure;
}

function renderPreview(
  { feedTeaser, teaser, content, title }: PostContents,
  type: string,
): HTMLElement | null {
  // An update shows its author in place of a title, so its title can serve as the text here. The
  // first non-empty field is chosen before the markup is removed: a feedTeaser that holds only
  // tags gives no preview, even if there is a teaser.
  const text = toPlainText(
    type === NewsContentType.Updates ? content || title : feedTeaser || teaser || content,
  );
  if (!text) return null;
  // Pictures have a limit of 100 on every device, other types 200 on compact ones and 300
  // elsewhere.
  const limit = type === NewsContentType.Pictures ? 100 : App.isCompact ? 200 : 300;
  return createTextEl('div', 'post-content-preview', limitText(text, limit), { dir: 'auto' });
}
