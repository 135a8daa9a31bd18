/** Renders the text of a card: a short preview in lists, the whole content in a post's own view. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { isChunkLoadError } from '~/foundation/app/isChunkLoadError';
import { logger } from '~/foundation/app/logger';
import { getMarkup, type Markup } from '~/foundation/app/markup';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { Post, PostContents } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import { createMediaBox } from '~/ui/util/text/mediaBox';
import { cleanString, limitStringLength, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { renderSmartTags } from '~/ui/util/text/smartTags';
import { parseURLs, wrapTables } from '~/ui/util/text/urls';
import { preventSnapSwipeOnTable } from '~/ui/util/ui/device';
import { environment } from '~/ui/util/ui/environment';
import { loadImages } from '~/ui/util/ui/images/load';
import { optimizeImages, optimizeImagesIn } from '~/ui/util/ui/images/optimize';
import { sanitizeURL } from '~/ui/util/ui/links';
import {
  cleanUpdate,
  showWritten,
  writtenArticle,
  writtenCard,
  writtenUpdate,
} from '~/ui/written/writtenContent';
import { NewsContentType } from '../../models/contentTypes';
import { holdsMedia } from '../../models/postState';
import type { FeedRenderer } from './FeedRenderer';
import type { CardType } from './parts';

const { Pictures, Updates } = NewsContentType;
/** Converts a plain-text value to markup. Quotation marks stay, because tags in square brackets need them. */
const toMarkup = (text?: string) => getMarkup(createTextEl('p', '', toPlainText(text)));
const hasMarkup = (text: string) => text.includes('<');

export function _getContent(
  this: FeedRenderer,
  post: Post,
  contents: PostContents,
  type: CardType,
  isEnlarged: boolean,
): HTMLElement {
  // Decided by the type of the renderer, not of the card. The inner renderer of a collection has
  // the type `posts`, so its cards get previews, even if a listed post is a collection itself.
  return this.type === 'postView'
    ? getFullContent(this, post, contents, type)
    : getPreview(this, post, contents, type, isEnlarged);
}

function getFullContent(renderer: FeedRenderer, post: Post, contents: PostContents, type: CardType) {
  const collection = type === 'collections' ? renderer._renderCollection(post, contents) : undefined;
  // The text of a collection comes back without the previews that moved to the list, so those
  // posts don't appear twice.
  const { content } = collection ?? contents;
  const element = domUtil.createEl('p', 'content', null, { tabindex: 0, dir: 'auto' });
  const isUpdate = type === Updates;
  let mediaBox: HTMLElement | false = false;
  if (isUpdate) {
    // An update without usable content is rendered from its title. The media box is created from
    // the complete markup, before `getUpdateText` cuts the box out.
    const update = optimizeImages(cleanUpdate(content) || cleanUpdate(contents.title), type);
    mediaBox = createMediaBox(update, renderer._getLink(post), true);
    const text = getUpdateText(update);
    // URLs are only turned into links when there is no content and the text therefore comes from
    // the title.
    showWritten(element, writtenUpdate(renderTags(content ? text : parseURLs(text)), wrapTables));
  } else {
    // Picture posts use their title as text. Other posts use their content, or the teaser if they
    // have none.
    const text =
      type === Pictures ? parseURLs(toMarkup(contents.title)) : content || toMarkup(contents.teaser);
    const prepare = (block: HTMLElement) => {
      optimizeImagesIn(block, type);
      wrapTables(block);
    };
    // Any colleague may write picture posts.
    const write = type === Pictures ? writtenUpdate : writtenArticle;
    showWritten(element, write(renderTags(text), prepare));
  }
  const sourceLink = createSourceLink(post);
  if (sourceLink) element.append(sourceLink);
  // Goes through markup so that `optimizeImages` can process the list. The new elements are
  // copies, without listeners that were attached to the originals.
  if (collection) element.append(...parseInert(optimizeImages(collection.list.outerHTML, type)).childNodes);
  // Has to follow `showWritten`, because it searches the element for widgets right away. It isn't
  // awaited, so the text doesn't wait for the widgets' code.
  void renderer._renderWidgets(post, element);
  if (App.isIOS && App.isMobile) requestAnimationFrame(() => preventSnapSwipeOnTable(element));
  if (mediaBox) addMediaBox(element, mediaBox, post);
  if (isUpdate) wrapFirstText(element);
  else loadImages(element);
  return element;
}

/** Replaces the tags in square brackets of older texts. */
function renderTags(html: string): string {
  const text = cleanString(html) ?? '';
  // Skips the parsing for texts without such tags. Spaces after the bracket are allowed, so `[
  // video` matches, but `[videos` doesn't, because the word has to end there.
  if (!/\[(?:\s|&nbsp;)*(?:attachment|video)\b/.test(text)) return text;
  const target = parseInert('');
  renderSmartTags(text, target);
  return target.innerHTML;
}

function getPreview(
  renderer: FeedRenderer,
  post: Post,
  contents: PostContents,
  type: CardType,
  isEnlarged: boolean,
) {
  const { title, content } = contents;
  const isUpdate = type === Updates;
  let text: Markup | '' = '';
  let hasTeaser = false;
  let mediaBox: HTMLElement | false = false;
  if (type === Pictures) text = toMarkup(title);
  else if (isUpdate) {
    const prepared = optimizeAnyImages(cleanUpdate(content) || cleanUpdate(title), type);
    mediaBox = createMediaBox(prepared, renderer._getLink(post), false);
    text = getUpdateText(prepared);
  } else {
    // The teaser for the feed takes precedence over the general one. The fallbacks rely on
    // `toMarkup` returning an empty string for a missing text.
    text = toMarkup(contents.feedTeaser) || toMarkup(contents.teaser);
    hasTeaser = !!text;
    if (!hasTeaser) text = stripTags(content, { cleanWhitespace: true, convertOwnTags: true });
  }

  // Picture posts keep the limit of 100 even when enlarged; other cards get 300 instead of 150.
  const limit = type === Pictures ? 100 : isEnlarged ? 300 : 150;
  const shortened = limitStringLength(text, limit);
  const isShortened = shortened.length !== text.length;
  const hasPlainURLs = type === Pictures || (isUpdate && !content);
  // Links are created after shortening, so their markup neither counts towards the limit nor gets
  // cut in the middle.
  const prepared = cleanString(hasPlainURLs ? parseURLs(shortened) : shortened);

  // On desktops the whole preview is a link to the post; on mobile it is a plain paragraph.
  const element = App.isMobile ? domUtil.createEl('p') : renderer._getLink(post, type);
  element.classList.add('content');
  element.tabIndex = 0;
  element.dir = 'auto';
  showWritten(element, isUpdate ? writtenUpdate(prepared) : writtenCard(prepared));
  // A teaser with content behind it is enough, even if it fits the limit. Otherwise the text must
  // have been shortened, or the post must hold media that the preview lacks.
  const hasMore = (hasTeaser && !!content) || isShortened || hasMedia(contents, type, mediaBox);
  if (hasMore && !App.isTouchDevice) element.append(' ', createReadMore(renderer, post, type));
  if (mediaBox) addMediaBox(element, mediaBox, post);
  if (isUpdate) wrapFirstText(element);
  return element;
}

/** Only the previews of updates contain pictures. */
const optimizeAnyImages = (text: Markup, type: CardType) =>
  hasMarkup(text) ? optimizeImages(text, type) : text;

/** Removes the media box, which is rendered separately, from an update's text. */
function getUpdateText(html: Markup | ''): Markup | '' {
  let text = html;
  if (hasMarkup(html)) {
    const block = parseInert(html);
    const last = block.lastElementChild;
    // The box is only removed from the very end. If text follows it, it stays in the block;
    // trailing white space doesn't count.
    if (last?.matches('div.media-box') && !last.nextSibling?.textContent?.trim()) last.remove();
    text = getMarkup(block);
  }
  return stripTags(text, { keepOtherTags: true, cleanWhitespace: true, convertOwnTags: true });
}

/** Whether the post contains more media than its preview. */
function hasMedia({ content }: PostContents, type: CardType, mediaBox: HTMLElement | false): boolean {
  if (!holdsMedia(content)) return false;
  // Previews of other types show no media, so any media is more. For an update with a box, a count
  // of 10 gives true and 9 false; a missing count becomes NaN, which also gives false.
  return type !== Updates || !mediaBox || Number(mediaBox.dataset.count) > 9;
}

function createReadMore(renderer: FeedRenderer, post: Post, type: CardType): HTMLElement {
  const marker = App.isMobile ? domUtil.createEl('span') : renderer._getLink(post, type);
  marker.classList.add('read-more', 'branch-colored');
  // The surrounding preview can already be focused, so the marker is hidden from screen readers
  // and skipped by the Tab key to avoid a second stop.
  marker.setAttribute('aria-hidden', 'true');
  marker.tabIndex = -1;
  if (App.isMobile) marker.textContent = we.i18n.get('feed.read-more.short');
  else domUtil.createEl('span', null, null, null, marker).textContent = we.i18n.get('feed.read-more');
  return marker;
}

function addMediaBox(element: HTMLElement, mediaBox: HTMLElement, { id }: Post) {
  element.append(mediaBox);
  // Embedded in SharePoint, a click on the box opens the update through `NavigationMgr`. The
  // default action and handlers further up are suppressed, so that they don't navigate as well.
  if (environment.embedMode !== 'sharepoint') return;
  mediaBox.addEventListener('click', event => {
    event.preventDefault();
    event.stopPropagation();
    NavigationMgr.goTo(`/content/news/update/${id}`);
  });
}

function wrapFirstText(element: HTMLElement) {
  const first = element.firstChild;
  // Also returns for an empty element, which has no first child.
  if (first?.nodeType !== Node.TEXT_NODE) return;
  const paragraph = document.createElement('p');
  // The paragraph must take the text's place before the text moves into it. After `append` the
  // text would be a child of the paragraph, and its position in the element would be lost.
  first.replaceWith(paragraph);
  paragraph.append(first);
}

/** A link to the original article. */
function createSourceLink({ source }: Post): HTMLElement | undefined {
  const href = sanitizeURL(source?.externalLink);
  // Without an external link, or if `sanitizeURL` returns nothing for it, the post gets no source
  // link.
  if (!href) return undefined;
  const link = domUtil.createEl('a', 'external', null, {
    href,
    target: '_blank',
    rel: 'noopener noreferrer',
  });
  link.append(createIcon(IconChar.url), we.i18n.get('post.external-link'));
  return link;
}

/** Loads the widgets' code after the post is visible. */
export async function _renderWidgets(this: FeedRenderer, post: Post, element: HTMLElement) {
  // Runs before the check below, so widgets of earlier content are also removed when the new
  // content has none. The manager itself is kept until `forget` disposes it.
  this.widgetMgr?.disposeWidgets();
  if (!element.querySelector('[data-widget-src]')) return;
  // Remembered before the import, because the renderer can be emptied or disposed while the code
  // loads. Without the comparison, a manager would be created after `forget` had already cleaned
  // up.
  const { renderToken } = this;
  try {
    const { WidgetMgr } = await import('~/content/widgets/WidgetMgr');
    if (renderToken !== this.renderToken) return;
    // An existing manager is used again, with the post ID it was created with, until `forget`
    // clears the field.
    this.widgetMgr ??= new WidgetMgr(post.id);
    await this.widgetMgr.render(element);
  } catch (error) {
    logger.warn('The widgets of a post could not be rendered.', error);
    // Every failure is logged and leaves the post's text in place. Only a failure to load the code
    // is reported further.
    if (isChunkLoadError(error)) reportLoadFailure(error);
  }
}
