/** A slide of the classic news stage: the post's picture with its channel and title. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ImageVariants, Post } from '~/foundation/server/records';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { createAppLink } from '~/ui/util/elements';
import { cssUrl } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { getArticleImageSize } from '~/ui/util/ui/images/sizes';
import { refusesPictures } from '~/ui/written/pictures';
import { getSourceLink } from '../newsSource/newsSource';

/**
 * With the whitelabel option only the original is considered. Otherwise a crop wins over the
 * variants for compact and wide screens.
 */
function getVariant(image?: ImageVariants | null) {
  if (App.getWhitelabelOption('velmarkAdjustments')) return image?.original;
  return image?.crop ?? (App.isCompact ? image?.compact_first : image?.wide_first);
}

function getImageURL(image?: ImageVariants | null): string | undefined {
  const variant = getVariant(image);
  if (!variant?.url) return undefined;
  const box = getArticleImageSize('articles', true, true);
  // A variant without a known width or height is treated as if it had that of the box, so the
  // calculation does not work with missing numbers.
  const size = MediaServerImage.getPreviewSize(
    variant.width || box.width,
    variant.height || box.height,
    box.width,
    box.height,
  );
  return MediaServerImage.resizeImage(variant.url, { ...size, cMode: 'limit', adjustToRetina: true });
}

/** Returns undefined for updates and for posts without a channel. */
export function renderSlide({ id, channel, contents }: Post, showChannelName: boolean) {
  if (!channel || channel.contentType === 'updates') return undefined;
  const content = we.i18n.getContent(contents);
  // Removes the plural ending for the path: "articles" with the id 2 gives
  // "/content/news/article/2", and a channel without a content type gives "post".
  const link = `/content/news/${(channel.contentType || 'posts').slice(0, -1)}/${id}`;
  const slide = createAppLink(link, 'stage-slide');
  // The classic stage finds the reader's current post by this id when it replaces the slides.
  slide.dataset.postId = id;

  const figure = domUtil.createEl('figure', null, null, null, slide);
  // The feed image is preferred, and the post's own image is used only if there is none.
  const image = content?.feedImage ?? content?.image;
  const imageURL = getImageURL(image);
  // The class is set together with the background, so a slide whose picture is missing or refused
  // is styled as one without a picture.
  if (imageURL && !refusesPictures(channel.contentType, Object.values(image ?? {}))) {
    figure.style.backgroundImage = cssUrl(imageURL);
    figure.classList.add('with-image');
  }

  const bar = domUtil.createEl('div', 'bottom-bar', null, null, slide);
  // May be empty if the channel has no title in its localization; the link to the channel is then
  // left out.
  const channelName = toPlainText(we.i18n.getContent(channel.config?.localization)?.title ?? '');
  if (showChannelName && channelName) {
    const channelLink = getSourceLink({ channelId: channel.id }, channel.contentType);
    bar.appendChild(createAppLink(channelLink, `channel channel-${channel.id}`)).textContent = channelName;
  }
  // An empty title falls through to the teaser. If both are empty, the slide gets a label made of
  // the channel's name, if shown, and the word for an image. Trimming removes the gap left by a
  // missing name.
  const text = toPlainText(content?.title || content?.teaser || '');
  // Its texts name the slide.
  if (!text) slide.setAttribute('aria-label', `${bar.textContent} ${we.i18n.get('media.image')}`.trim());
  else {
    const title = bar.appendChild(createAppLink(link, 'title'));
    title.textContent = text;
    // The whole slide is the same link.
    title.tabIndex = -1;
  }
  return slide;
}
