/** Renders pages of entries into the list: channels with their posts, or only posts. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { Channel, Post } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { copy } from '~/ui/util/common';
import { createAppLink, createIcon } from '~/ui/util/elements';
import { getChannelTitle } from '~/ui/util/ui/admin/newPost';
import { NewsContentType } from '../../models/contentTypes';
import { getChannelPath } from '../../models/paths';
import type { FeedRenderer } from './FeedRenderer';
import type { FeedResponse } from './options';
import { getContentType, withoutSpaces } from './parts';

type Maybe<T> = T | null | undefined;
type Channels = Maybe<Channel>[];
type Posts = Maybe<Post>[];

/**
 * Takes one page and starts a chain: renderChannel and renderPost each handle one entry and then
 * call the next. Pages of posts go straight to renderPost, the others through renderChannel.
 */
export function render(this: FeedRenderer, page?: FeedResponse | null) {
  const entries = page?.data;
  // A page without entries ends the list. The blank slate appears only if no earlier page brought
  // anything.
  if (!page || page.total === 0 || !entries?.length) {
    if (this.isEmpty) this._showBlankSlate();
    this.isEOF = this.hasEnded = true;
    return;
  }
  this.hasEnded = false;
  if (this.isEmpty) {
    this.isEmpty = false;
    this._hideBlankSlate();
  }
  this.total = page.total ?? null;
  // A page shorter than its limit is the last one: 7 entries with a limit of 10 end the list. A
  // full page, or one without a limit, leaves the end open until an empty page arrives.
  this.isEOF = !!page.limit && entries.length < page.limit;
  if (this.type === 'dashboard' || this.options.postsWithChannel) {
    // On a dashboard the offset counts channels. In other lists it counts posts, so with
    // postsWithChannel renderChannel advances it instead.
    if (this.type === 'dashboard') this.offset += entries.length;
    this.renderChannel(entries as Channels, 0);
    return;
  }
  // Read before the offset moves on, so indexes continue across pages: with an offset of 10, five
  // new posts get 10 to 14.
  const listIndex = this.offset;
  this.offset += entries.length;
  this.renderPost(entries as Posts, 0, listIndex, null, 0, this.root);
}

export function renderChannel(this: FeedRenderer, channels: Channels, index: number) {
  const channel = channels[index];
  const posts = channel?.articles?.data ?? [];
  // Channels without posts are passed over, but with postsWithChannel their block and headline are
  // still rendered.
  if (!channel || (!posts.length && !this.options.postsWithChannel)) {
    skipChannel(this, channels, index);
    return;
  }
  let listIndex = 0;
  // On a dashboard the list index starts at 0 in each channel. Elsewhere it continues from the
  // offset, and the total comes from the channel's articles, replacing the one that render took
  // from the page.
  if (this.type !== 'dashboard') {
    listIndex = this.offset;
    if (channel.articles) {
      this.total = channel.articles.total ?? null;
      this.offset += posts.length;
    }
  }
  // A channel that already has a block, for example from an earlier page of the same list, gets
  // its further posts there.
  const block = this.channels.get(channel.id) ?? createBlock(this, channel, posts.length);
  if (this.type === 'dashboard') we.cacheMgr.saveChannel(channel.id, channel);
  this._exec(() => {
    this.root.append(block);
    if (posts.length) this.renderPost(posts, 0, listIndex, channels, index, block);
    else skipChannel(this, channels, index);
  });
}

/**
 * Moves on from a channel without posts: it stops at the blank slate, goes to the next channel, or
 * finishes the dashboard.
 */
function skipChannel(renderer: FeedRenderer, channels: Channels, index: number) {
  if (renderer.options.cancelOnEmptyChannel) renderer._showBlankSlate();
  else if (index + 1 < channels.length) renderer.renderChannel(channels, index + 1);
  else if (renderer.type === 'dashboard') {
    // The blank slate must wait until no further page can bring a channel and none is on display.
    if (!renderer.hasMore() && !renderer.root.querySelector('.feed-channel')) renderer._showBlankSlate();
    renderer.channels.clear();
  }
}

function createBlock({ channels, options }: FeedRenderer, channel: Channel, postCount: number): HTMLElement {
  const { id, externalID } = channel;
  // The external id loses its whitespace because a space would split it into two classes. The
  // number of posts is capped, so 5 posts give posts-3.
  const classes = [
    'feed-channel',
    `channel-${id}`,
    externalID && `channel-${withoutSpaces(externalID)}`,
    !options.useFirstPostEnlarging && 'no-first-post-enlarging',
    options.usePostCount && `posts-${Math.min(postCount, 3)}`,
  ];
  const block = domUtil.createEl('div', classNames(...classes), null, { 'data-channel-id': id });
  // Registered at once, so renderChannel finds this block when the channel comes up again.
  channels.set(id, block);
  if (options.useChannelHeadlines) block.append(createHeadline(channel));
  return block;
}

function createHeadline(channel: Channel): HTMLElement {
  const headline = domUtil.createEl('h2', 'channel-headline');
  const link = createAppLink(getChannelPath(channel.id, getContentType(channel), 0));
  link.textContent = getChannelTitle(channel);
  headline.append(link);
  return headline;
}

/** Renders a post in its own step, then continues with the next post and finally with the next channel. */
export function renderPost(
  this: FeedRenderer,
  posts: Posts,
  pageIndex: number,
  listIndex: number,
  channels: Channels | null,
  channelIndex: number,
  container: HTMLElement,
) {
  // Posts that are passed over also advance both indexes. Once the page is done, a list of plain
  // posts simply stops, because its channels are null.
  const goOn = () => {
    if (pageIndex + 1 < posts.length)
      this.renderPost(posts, pageIndex + 1, listIndex + 1, channels, channelIndex, container);
    else if (channels) finishChannel(this, channels, channelIndex, container);
  };
  const post = posts[pageIndex];
  // This has to come before the next check, which drops posts without a channel: those in a
  // channel's articles may receive theirs only here.
  if (post) attachChannel(this, post, channels?.[channelIndex]);
  // A post that has been rendered already is not rendered twice, even if a later page repeats it.
  if (!post?.id || !post.channel || this.posts.has(post.id)) return goOn();

  let el: HTMLElement;
  // A card that fails is reported and left out, and the rest of the list still appears.
  try {
    el = this._initPost(post, pageIndex, listIndex);
  } catch (error) {
    reportError(error);
    return goOn();
  }
  showAttachments(el);
  const data = (!this.options.preventPostCaching && we.cacheMgr.savePost(post)) || post;
  const entry = { data, channel: post.channel, el, pIdx: pageIndex, gIdx: listIndex };
  // Stored before the step below runs, so a change that arrives in between finds the entry and can
  // replace its card.
  this.posts.set(post.id, entry);
  this._exec(() => {
    // Use `entry.el`, because the card may have been replaced since this step was scheduled.
    getPlace(this, post, pageIndex, posts.length, container).append(entry.el);
    // The full post is a single card, so the chain ends here.
    if (this.type !== 'postView') goOn();
  });
}

function attachChannel({ options }: FeedRenderer, post: Post, parent: Maybe<Channel>) {
  if (!parent || (post.channel && !options.forceParentChannel)) return;
  // The articles are left out because they contain this very post, which would otherwise refer to
  // itself through its channel.
  const { articles, ...channel } = parent;
  post.channel = copy(channel);
}

/** Returns the parent of the card. Small cards of picture channels are placed in rows of two. */
export function getPlace(
  { options }: FeedRenderer,
  post: Post,
  pageIndex: number,
  count: number,
  container: HTMLElement,
): Element {
  // With useFirstPostEnlarging the first post of a page keeps its full width, so it goes directly
  // into the container.
  const isSmallPicture =
    options.allowSmallPicturePosts &&
    getContentType(post.channel) === NewsContentType.Pictures &&
    !(options.useFirstPostEnlarging && pageIndex === 0);
  if (!isSmallPicture) return container;
  const last = container.lastElementChild;
  // Fills the last row while it has room. Of three small cards, the first opens a row with
  // posts-2, the second joins it, and the third opens a row with posts-1.
  if (last?.matches('div.picture-container') && last.childElementCount < 2) return last;
  const hasNeighbour = pageIndex + 1 < count;
  return domUtil.createEl('div', `picture-container posts-${hasNeighbour ? 2 : 1}`, null, null, container);
}

function finishChannel(renderer: FeedRenderer, channels: Channels, index: number, container: HTMLElement) {
  const channel = channels[index];
  const articles = channel?.articles;
  // A total above the limit means that the channel has more posts than were delivered, for example
  // 12 with a limit of 3.
  if (renderer.options.useArchiveLink && articles && articles.total > articles.limit)
    addArchiveLink(channel, container);
  // After the last channel of a dashboard page the blocks are forgotten, so the next page creates
  // its own.
  if (index + 1 < channels.length) renderer._exec(() => renderer.renderChannel(channels, index + 1));
  else if (renderer.type === 'dashboard') renderer.channels.clear();
}

/** The archive link skips the posts that are shown here. */
function addArchiveLink(channel: Channel, container: HTMLElement) {
  const type = getContentType(channel);
  const title = getChannelTitle(channel);
  const link = createAppLink(
    getChannelPath(channel.id, type, channel.articles?.data.length ?? 0),
    `channel-link archive-link type-${type}${App.isCompact ? ' branch-colored' : ''}`,
  );
  link.append(createIcon(IconChar.leftArrow), we.i18n.get(`feed.archive.${type}`, [title && `in ${title}`]));
  domUtil.createEl('div', 'feed-actions', null, null, container).append(link);
  container.classList.add('with-archive-link');
}

/**
 * Adds previews to PDF files and players to audio files. In a media box, where the link is inside the tile, audio files
 * stay links.
 */
function showAttachments(card: HTMLElement) {
  // PDF previews need the feature flag and a desktop browser. The selector covers links that are
  // attachments themselves and links inside an attachment, as in a media box.
  const canReadPdf = !App.isMobile && !App.isNative && we.authMgr.hasFlag(FeatureFlag.PREVIEW_PDF_VIEWER);
  const files = canReadPdf ? [...card.querySelectorAll('a.attachment, .attachment > a')] : [];
  // The module is loaded only when a card has such files. Nothing waits for it, so the card
  // appears first and the previews follow.
  if (files.length)
    void import('~/ui/media/pdf/attachPdfPreviews').then(module => module.attachPdfPreviews(files));
  const sounds = we.authMgr.hasFlag(FeatureFlag.PREVIEW_AUDIO_VIEWER)
    ? [...card.querySelectorAll('a.attachment')]
    : [];
  if (sounds.length)
    void import('~/ui/media/audio/replaceAudioAttachments').then(module =>
      module.replaceAudioAttachments(sounds),
    );
}
