/**
 * Builds the card of a post: a preview that links to it, or the full post. The order of the parts depends on the
 * device.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Post } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { NewsContentType } from '../../models/contentTypes';
import { isHighlighted } from '../../models/postState';
import type { FeedRenderer } from './FeedRenderer';
import {
  type CardType,
  getCardType,
  getContents,
  getFirstPart,
  getOriginalID,
  isClassic,
  isCollection,
  isInCollection,
  withoutSpaces,
} from './parts';

const { Articles, Pictures, Updates } = NewsContentType;

/**
 * Assembles the card by appending to it, inserting before the image and prepending, so the
 * sequence of the statements decides the sequence of the elements. An article with all parts in
 * the post view ends up as collection link, draft banner, badges, kicker, headline, subtitle,
 * teaser, image, caption, text. With the classic ratio, the teaser follows the caption instead.
 */
export function _initPost(
  this: FeedRenderer,
  post: Post,
  _pageIndex: number,
  listIndex: number,
): HTMLElement {
  const { options } = this;
  const isPostView = this.type === 'postView';
  const type = getCardType(post);
  const contents = getContents(post);
  // General enlarging applies to all cards, first-post enlarging just to index 0 of the list.
  const isEnlarged =
    !!options.useGeneralPostEnlarging || (!!options.useFirstPostEnlarging && listIndex === 0);
  const card = createCard(this, post, type, isEnlarged, listIndex);

  const image = type === Updates ? this._getAuthorImage(post) : this._getPostImage(post, type, isEnlarged);
  if (image) card.append(image);
  else card.classList.add('no-image');
  // Without an image, `insertBefore` gets no reference node and appends, so callers need no check
  // of their own.
  const beforeImage = (part: HTMLElement) => card.insertBefore(part, image);

  // The caption must follow the image directly, so it is appended before anything else is. Its
  // text also becomes the tooltip of the image.
  if (isPostView && type === Articles && image) {
    const caption = this._getImageCaption(contents);
    if (caption) {
      card.append(caption);
      image.title = caption.textContent ?? '';
    }
  }

  // These start out after the image. If there is a headline, `headline.before(badges)` below moves
  // the same element, so they are not shown twice. Pictures have no headline and keep them here.
  const badges = createBadges(this, post, type);
  if (badges) {
    card.append(badges);
    card.classList.add('with-badges');
  }
  const draftBanner = isPostView && this._getDraftBanner(post);
  if (draftBanner) {
    card.prepend(draftBanner);
    card.classList.add('is-draft');
  }

  // On a compact screen, a small article card in a list reads headline, date, image. On a wide
  // screen or when enlarged, it reads image, headline, date. Updates and pictures keep the image
  // first.
  const isHeaderAboveImage =
    !!image && type !== Updates && type !== Pictures && (isPostView || (App.isCompact && !isEnlarged));
  const addToHeader = (part: HTMLElement) => (isHeaderAboveImage ? beforeImage(part) : card.append(part));

  const headline = type === Pictures ? null : this._getHeadline(post, type);
  if (headline) {
    addToHeader(headline);
    if (badges) headline.before(badges);
  }
  // Updates need this line in the post view too, because they get no meta line there. Collections
  // go without it in lists.
  if (type === Updates || (!isPostView && type !== 'collections'))
    addToHeader(createHeader(this, post, type));

  // Runs after the badges were moved, so the kicker lands between them and the headline. Without a
  // headline it goes above the image.
  const kicker = (isPostView || type === 'collections' || isClassic()) && this._getKicker(contents, type);
  if (kicker) {
    if (headline) headline.before(kicker);
    else beforeImage(kicker);
  }
  // The link is built last in the chain, when the other conditions hold. Prepending it after the
  // draft banner puts it above the banner.
  const collectionLink =
    isInCollection(post) &&
    !options.noCollectionInfo &&
    this._appliesToConditions(post) &&
    this._getCollectionLink(post);
  if (collectionLink) card.prepend(collectionLink);

  // Subtitle and teaser are inserted directly before the image, and therefore below a headline
  // that is already there. The teaser requires a content, which it introduces.
  if (isPostView) {
    const subtitle = this._getSubtitle(contents);
    if (subtitle) beforeImage(subtitle);
    const hasTeaser = type === Articles || (type === 'collections' && !isClassic());
    const teaser = hasTeaser && contents.content ? this._getTeaser(contents) : null;
    if (teaser) {
      if (isClassic()) card.append(teaser);
      else beforeImage(teaser);
    }
  }

  const content = this._getContent(post, contents, type, isEnlarged);
  card.append(content);
  if (isPostView) completePostView(this, post, type, card, content);
  else {
    const footer = this._initPostFooter(post, type);
    if (footer) card.append(footer);
  }
  return card;
}

/**
 * In lists on phones the whole card is a link, so parts inside it must not be links themselves.
 * `_getHeadline` and `_getPublishedDate` follow the same condition.
 */
function createCard(
  renderer: FeedRenderer,
  post: Post,
  type: CardType,
  isEnlarged: boolean,
  listIndex: number,
): HTMLElement {
  const { id, externalID } = post;
  const isList = renderer.type !== 'postView';
  const isLink = isList && App.isMobile;
  const card = isLink
    ? renderer._getLink(post, type)
    : domUtil.createEl('div', null, null, { role: 'article' });
  card.tabIndex = 0;
  card.dataset.postId = id;
  // Entries that do not apply are falsy. The position class counts from 1, so index 0 gives
  // `post-1`. A post that is itself a collection gets `collection`, even if it also belongs to
  // another one.
  const classes = [
    'feed-post',
    'uncolored',
    `type-${type}`,
    isEnlarged ? 'first' : 'not-first',
    renderer.options.usePostCount && `post-${listIndex + 1}`,
    isCollection(post) ? 'collection' : isInCollection(post) && 'collection-post',
    isHighlighted(post) && 'highlighted',
    isClassic() && 'classic-ratio',
    isList && `post-${id}`,
    isList && externalID && `post-${withoutSpaces(externalID)}`,
    isList && externalID && isClassic() && `post-${getFirstPart(externalID)}`,
  ];
  // Assigning `className` replaces everything, so the classes the element was created with are
  // passed in again.
  card.className = classNames(card.className, ...classes);
  return card;
}

/**
 * Returns null rather than an empty box, because the caller sets `with-badges` whenever it gets an
 * element.
 */
function createBadges(renderer: FeedRenderer, post: Post, type: CardType): HTMLElement | null {
  const badges = [renderer._getHighlightBadge(post, type), renderer._getAcknowledgeBadge(post, type)];
  const shown = badges.filter(badge => !!badge);
  if (!shown.length) return null;
  const element = domUtil.createEl('div', 'badges');
  element.append(...shown);
  return element;
}

/**
 * The separator is added together with the channel, so a post without one shows just its date.
 */
function createHeader(renderer: FeedRenderer, post: Post, type: CardType): HTMLElement {
  const header = domUtil.createEl('div', 'post-header');
  header.append(renderer._getPublishedDate(post, type));
  const hasChannel = renderer.options.perPostChannelLinks || renderer.type === 'postView';
  if (hasChannel && post.channel) header.append(' - ', renderer._getChannelName(post, post.channel, type, 0));
  return header;
}

/** Adds the acknowledge button, meta line and counters to the text, and the action buttons below it. */
function completePostView(
  renderer: FeedRenderer,
  post: Post,
  type: CardType,
  card: HTMLElement,
  content: HTMLElement,
) {
  const originalID = getOriginalID(post);
  if (originalID)
    content.append(createTextEl('div', 'original-id', we.i18n.get('post.original-id', [originalID])));
  // Updates skip the meta line, as their headline names the author and their header already has
  // the date and channel.
  const parts = [
    renderer._getAcknowledgeButton(post),
    type === Updates ? null : renderer._getMetaInformation(post, type),
    renderer._getInteractions(post, type),
  ];
  // `append` would turn a null into the text "null", so missing parts are filtered out first.
  content.append(...parts.filter(part => !!part));
  const actions = renderer._getActionButtons(post);
  if (actions) card.append(actions);
}
