/** Renders the text of a card: a short preview in lists, the whole content in a post's own view. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { isChunkLoadError } from '~/foundation/app/isChunkLoadError';
import { logger } from '~/foundation/app/logger';
import { getMarkup, type Markup, setMarkup } from '~/foundation/app/markup';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { Post, PostContents } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import { createMediaBox } from '~/ui/util/text/mediaBox';
import { cleanString, limitStringLength, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { renderSmartTags } from '~/ui/util/text/smartTags';
import { parseURLs, renderTableWrapper } from '~/ui/util/text/urls';
import { preventSnapSwipeOnTable } from '~/ui/util/ui/device';
import { environment } from '~/ui/util/ui/environment';
import { sanitize } from '~/ui/util/ui/html';
import { loadImages } from '~/ui/util/ui/images/load';
import { optimizeImages } from '~/ui/util/ui/images/optimize';
import { sanitizeURL } from '~/ui/util/ui/links';
import { restrictUserContent } from '~/ui/util/userContent';
import { NewsContentType } from '../../models/contentTypes';
import { holdsMedia } from '../../models/postState';
import { sanitizeUpdate } from '../../models/updateContent';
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
  return this.type === 'postView'
    ? getFullContent(this, post, contents, type)
    : getPreview(this, post, contents, type, isEnlarged);
}

function getFullContent(renderer: FeedRenderer, post: Post, contents: PostContents, type: CardType) {
  const { content } = type === 'collections' ? renderer._renderCollection(post, contents) : contents;
  const element = domUtil.createEl('p', 'content', null, { tabindex: 0, dir: 'auto' });
  const isUpdate = type === Updates;
  const clean = (html?: string) => (isUpdate ? sanitizeUpdate(html) : sanitize(html, 'basic'));
  let text: string = clean(content);
  let mediaBox: HTMLElement | false = false;
  if (type === Pictures) text = parseURLs(toMarkup(contents.title));
  else {
    if (!text) text = isUpdate ? clean(contents.title) : toMarkup(contents.teaser);
    text = optimizeImages(text, type);
  }
  if (isUpdate) {
    mediaBox = createMediaBox(text, renderer._getLink(post), true);
    text = getUpdateText(text);
    if (!content) text = parseURLs(text);
  }
  const complete = sanitize((cleanString(text) ?? '') + getSourceLink(post), 'basic');
  renderSmartTags(renderTableWrapper(complete), element);
  // Must run last, because tags in square brackets and URLs have only now become markup.
  if (isUpdate) restrictUserContent(element);
  void renderer._renderWidgets(post, element);
  if (App.isIOS && App.isMobile) requestAnimationFrame(() => preventSnapSwipeOnTable(element));
  if (mediaBox) addMediaBox(element, mediaBox, post);
  if (isUpdate) wrapFirstText(element);
  else loadImages(element);
  return element;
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
    const prepared = prepareImages(sanitizeUpdate(content) || sanitizeUpdate(title), type);
    mediaBox = createMediaBox(prepared, renderer._getLink(post), false);
    text = getUpdateText(prepared);
  } else {
    text = toMarkup(contents.feedTeaser) || toMarkup(contents.teaser);
    hasTeaser = !!text;
    if (!hasTeaser) text = stripTags(content, { cleanWhitespace: true, convertOwnTags: true });
  }

  const limit = type === Pictures ? 100 : isEnlarged ? 300 : 150;
  const shortened = limitStringLength(text, limit);
  const isShortened = shortened.length !== text.length;
  const hasPlainURLs = type === Pictures || (isUpdate && !content);
  const prepared = cleanString(hasPlainURLs ? parseURLs(shortened) : shortened);

  const element = App.isMobile ? domUtil.createEl('p') : renderer._getLink(post, type);
  element.classList.add('content');
  element.tabIndex = 0;
  element.dir = 'auto';
  setMarkup(element, sanitize(prepared, 'basic'));
  if (isUpdate) restrictUserContent(element);
  const hasMore = (hasTeaser && !!content) || isShortened || hasMedia(contents, type, mediaBox);
  if (hasMore && !App.isTouchDevice) element.append(' ', createReadMore(renderer, post, type));
  if (mediaBox) addMediaBox(element, mediaBox, post);
  if (isUpdate) wrapFirstText(element);
  return element;
}

/** Only the previews of updates contain pictures. */
const prepareImages = (text: Markup, type: CardType) => (hasMarkup(text) ? optimizeImages(text, type) : text);

/** Removes the media box, which is rendered separately, from an update's text. */
function getUpdateText(html: string): Markup | '' {
  let text = html;
  if (hasMarkup(html)) {
    const block = parseInert(sanitize(html, 'basic'));
    const last = block.lastElementChild;
    if (last?.matches('div.media-box') && !last.nextSibling?.textContent?.trim()) last.remove();
    text = block.innerHTML;
  }
  return stripTags(text, { keepOtherTags: true, cleanWhitespace: true, convertOwnTags: true });
}

/** Whether the post contains more media than its preview. */
function hasMedia({ content }: PostContents, type: CardType, mediaBox: HTMLElement | false): boolean {
  if (!holdsMedia(content)) return false;
  return type !== Updates || !mediaBox || Number(mediaBox.dataset.count) > 9;
}

function createReadMore(renderer: FeedRenderer, post: Post, type: CardType): HTMLElement {
  const marker = App.isMobile ? domUtil.createEl('span') : renderer._getLink(post, type);
  marker.classList.add('read-more', 'branch-colored');
  marker.setAttribute('aria-hidden', 'true');
  marker.tabIndex = -1;
  if (App.isMobile) marker.textContent = we.i18n.get('feed.read-more.short');
  else domUtil.createEl('span', null, null, null, marker).textContent = we.i18n.get('feed.read-more');
  return marker;
}

function addMediaBox(element: HTMLElement, mediaBox: HTMLElement, { id }: Post) {
  element.append(mediaBox);
  if (environment.embedMode !== 'sharepoint') return;
  mediaBox.addEventListener('click', event => {
    event.preventDefault();
    event.stopPropagation();
    NavigationMgr.goTo(`/content/news/update/${id}`);
  });
}

function wrapFirstText(element: HTMLElement) {
  const first = element.firstChild;
  if (first?.nodeType !== Node.TEXT_NODE) return;
  const paragraph = document.createElement('p');
  first.replaceWith(paragraph);
  paragraph.append(first);
}

/** Returns a link to the original article. */
function getSourceLink({ source }: Post): string {
  const href = sanitizeURL(source?.externalLink);
  if (!href) return '';
  const link = domUtil.createEl('a', 'external', null, { href, target: '_blank' });
  link.append(createIcon(IconChar.url), we.i18n.get('post.external-link'));
  return link.outerHTML;
}

/** Loads the widgets' code after the post is visible. */
export async function _renderWidgets(this: FeedRenderer, post: Post, element: HTMLElement) {
  this.widgetMgr?.disposeWidgets();
  if (!element.querySelector('[data-widget-src]')) return;
  const { renderToken } = this;
  try {
    const { WidgetMgr } = await import('~/content/widgets/WidgetMgr');
    if (renderToken !== this.renderToken) return;
    this.widgetMgr ??= new WidgetMgr(post.id);
    await this.widgetMgr.render(element);
  } catch (error) {
    logger.warn('The widgets of a post could not be rendered.', error);
    if (isChunkLoadError(error)) reportLoadFailure(error);
  }
}
