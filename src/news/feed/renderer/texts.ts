/** The texts of a card: headline, author, date, channel, subtitle and teaser. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Channel, Post, PostContents } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { formatDate } from '~/ui/util/text/dates';
import { limitText, toPlainText } from '~/ui/util/text/plainText';
import { getChannelTitle } from '~/ui/util/ui/admin/newPost';
import { getAuthorName } from '../../models/author';
import { NewsContentType } from '../../models/contentTypes';
import type { FeedRenderer } from './FeedRenderer';
import { type CardType, getContents } from './parts';

const isUpdate = (type: CardType) => type === NewsContentType.Updates;

/**
 * Here and in the other texts, `dir: 'auto'` lets the browser derive the direction from the text
 * itself, which may differ from that of the interface.
 */
export const _getImageCaption = ({ imageCaption }: PostContents): HTMLElement | null =>
  imageCaption ? createTextEl('div', 'image-caption', toPlainText(imageCaption), { dir: 'auto' }) : null;

/**
 * A post counts as a draft as long as it has no publishing date.
 */
export const _getDraftBanner = ({ published }: Post): HTMLElement | null =>
  published ? null : createTextEl('div', 'draft-banner', we.i18n.get('post.draft'));

/**
 * An update has no title of its own here: its headline is the author's name and a colon. Other
 * posts use their title, which a non-empty `feedTitle` replaces in lists but not in the post view.
 */
export function _getHeadline(this: FeedRenderer, post: Post, type: CardType): HTMLElement {
  const isList = this.type !== 'postView';
  const { feedTitle, title } = getContents(post);
  const text = isUpdate(type) ? `${getAuthorName(post)}:` : toPlainText((isList && feedTitle) || title);
  // The element is an `h3`, announced as level 2 by `aria-level`. Below the channel headlines of a
  // dashboard no such level is given, so that posts do not rank above their channel.
  const isBelowChannel = this.type === 'dashboard' && this.options.useChannelHeadlines;
  const headline = domUtil.createEl('h3', null, null, {
    tabindex: 0,
    dir: 'auto',
    'aria-level': isBelowChannel ? null : 2,
  });
  // Lists cut the text at a limit of 150 on compact screens and 225 on others. The post view shows
  // it in full.
  const shown = isList ? limitText(text, App.isCompact ? 150 : 225) : text;
  const span = createTextEl('span', 'headline-text', shown);
  // On phones the list card is already a link, and HTML does not allow links inside links. The
  // post view has no need to link to itself.
  if (!isList || App.isMobile) headline.append(span);
  else {
    const link = this._getLink(post, type);
    link.classList.add('headline-link', 'uncolored');
    link.append(span);
    headline.append(link);
  }
  return headline;
}

/** Returns plain text or a link to the author's profile. */
export function _getAuthorName(this: FeedRenderer, post: Post, asElement: false): string;
export function _getAuthorName(this: FeedRenderer, post: Post, asElement?: true): HTMLElement;
/**
 * The name is set as `textContent` after the link is created, which replaces whatever the link
 * contained. The author ID is added just for posts that have an author record.
 */
export function _getAuthorName(this: FeedRenderer, post: Post, asElement = true): string | HTMLElement {
  const text = getAuthorName(post);
  if (!asElement) return text;
  const link = this._getAuthorLink(post);
  link.classList.add('author');
  if (post.author) link.dataset.authorId = post.author.id;
  link.textContent = text;
  return link;
}

/**
 * Follows the headline's rule: a link in lists, except on phones, where the card is the link.
 * Otherwise it is a span that can still take the focus. Drafts show the draft label in place of a
 * relative date.
 */
export function _getPublishedDate(this: FeedRenderer, post: Post, type: CardType): HTMLElement {
  const isLink = this.type !== 'postView' && !App.isMobile;
  const element = isLink ? this._getLink(post, type) : domUtil.createEl('span', null, null, { tabindex: 0 });
  element.classList.add('published');
  element.textContent = post.published
    ? formatDate(post.published, { relative: true })
    : we.i18n.get('post.draft');
  return element;
}

/**
 * For a post that has an original channel, that channel follows in brackets as a second link.
 * `type` and `offset` are handed on to both links unchanged.
 */
export function _getChannelName(
  this: FeedRenderer,
  post: Post,
  channel: Channel,
  type?: string,
  offset?: number,
): HTMLElement {
  const element = domUtil.createEl('div', `channel-title channel-${channel.id}`);
  const addLink = (target: Channel, className: string) => {
    const link = this._getChannelLink(target, type, offset);
    // `classList.add` throws on a name that contains a space, so 'branch-colored origin' has to be
    // split into two arguments.
    link.classList.add(...className.split(' '));
    link.textContent = getChannelTitle(target);
    element.append(link);
  };
  addLink(channel, 'branch-colored');
  const original = post.original?.channel;
  if (original) {
    element.append(` (${we.i18n.get('post.original-channel')} `);
    addLink(original, 'branch-colored origin');
    element.append(')');
  }
  return element;
}

/**
 * An empty kicker gives null even for a collection, so the collection prefix does not appear on
 * its own.
 */
export function _getKicker({ kicker }: PostContents, type: CardType): HTMLElement | null {
  if (!kicker) return null;
  const prefix = type === 'collections' ? `${we.i18n.get('post.title.collection')} ` : '';
  return createTextEl('div', 'kicker', prefix + toPlainText(kicker), { dir: 'auto' });
}

export const _getSubtitle = ({ subtitle }: PostContents): HTMLElement | null =>
  subtitle ? createTextEl('h4', 'subtitle', toPlainText(subtitle), { dir: 'auto' }) : null;

/**
 * A teaser identical to the content would show the same text twice. The raw values are compared,
 * before any markup is removed.
 */
export function _getTeaser({ teaser, content }: PostContents): HTMLElement | null {
  if (!teaser || teaser === content) return null;
  return createTextEl('section', 'teaser', toPlainText(teaser), { tabindex: 0, dir: 'auto' });
}

/**
 * Picks one of four translations. A published post in a channel that displays authors uses
 * `post.meta.author.published`, a draft without a channel uses `post.meta.draft`. The option
 * `noAuthor` overrides the channel setting.
 */
export function _getMetaInformation(this: FeedRenderer, post: Post, type: CardType): HTMLElement {
  const { channel, published, updated } = post;
  const hasAuthor = !!channel?.displayAuthor && !this.options.noAuthor;
  // `as const` keeps the type a union of the four possible keys instead of a plain string.
  const key = `post.meta${hasAuthor ? '.author' : ''}${published ? '.published' : '.draft'}` as const;
  // A draft has no publishing date, so it shows when it was last updated.
  const date = formatDate(published ?? updated, { dateTimeSeparator: we.i18n.get('post.meta.date.at') });
  // The values are passed by position. The author is included even if the chosen key does not name
  // one, so that channel and date keep their places.
  const content = we.i18n.getMarkup(key, [
    this._getAuthorName(post),
    channel ? this._getChannelName(post, channel, type, 0) : '',
    date,
  ]);
  return domUtil.createEl('div', 'metainformation', content);
}
