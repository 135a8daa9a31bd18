/** The scrolling area with a conversation's messages. A render only updates new or changed posts. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ChatMessage } from '~/foundation/server/records';
import VideoElementHandler from '~/ui/media/video/VideoElementHandler';
import { createTextEl } from '~/ui/util/elements';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { type ConversationEntity, getConversationName } from '../ConversationEntity';
import { messageKey } from '../messageParts';
import { syncChildren } from '../syncChildren';
import { IMAGE_SELECTOR, openImageGallery, openMessageLink } from './messageActions';
import { type PostOptions, renderPost } from './renderPost';
import { ScrollKeeper } from './ScrollKeeper';

interface RenderedPost {
  message: ChatMessage;
  element?: HTMLElement;
}

const looksTheSame = (one: ChatMessage, other: ChatMessage) =>
  one === other || JSON.stringify([one.parts, one.sender]) === JSON.stringify([other.parts, other.sender]);

/** The width of the area that was rendered last, and of the window at that time. */
let last = { width: 0, windowWidth: 0 };

export class MessageArea {
  readonly content = domUtil.createEl('div', 'page-content scrolling');
  readonly scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
  private readonly posts = domUtil.createEl('div', 'posts', null, { role: 'list' });
  private readonly separator = domUtil.createEl('h2', 'unread-separator', null, { 'aria-hidden': true });
  /** Called when the user has scrolled to the end. */
  onEnd?: () => void;
  private readonly scroll = new ScrollKeeper(this.content, this.posts, () => this.onEnd?.());
  private readonly videos = new VideoElementHandler(this.content, '.type-video .video:not(.replaced)');
  private rendered = new Map<string, RenderedPost>();
  /** The day of the last render: after midnight, times have to change to "Yesterday". */
  private renderedOn = '';
  /** The message below the "unread" separator. The separator stays there when the messages are marked as read. */
  private firstUnreadKey?: string;

  constructor() {
    this.separator.append(createTextEl('span', '', we.i18n.get('widget.chat.conversation.unread-separator')));
    domUtil.on(this.content, 'click', '.part a', openMessageLink);
    if (we.authMgr.isClient())
      domUtil.on(this.content, 'click', IMAGE_SELECTOR, (_event, image) =>
        openImageGallery(this.posts, image),
      );
  }

  get isReadingOlder() {
    return !this.isEmpty && !this.scroll.isAtEnd;
  }

  get isLoading() {
    return !!this.scroller.querySelector(':scope > .spinner');
  }

  /** Whether neither messages nor the blank slate are shown yet. */
  get isEmpty() {
    return !this.scroller.querySelector(':scope > :is(.posts, .blankslate)');
  }

  /** Whether the shown times are those of an earlier day. */
  get isOutdated() {
    return !this.isEmpty && this.renderedOn !== new Date().toDateString();
  }

  render(conversation: ConversationEntity, messages: ChatMessage[], hasOlder: boolean) {
    const options = { isGroup: conversation.type === 'group', maxImageWidth: this.getMaxImageWidth() };
    const shown = this.updatePosts(messages, options);
    const firstUnread = shown.findIndex(({ message }) => message.isRead !== true);
    // If the topmost message is unread, there may be older unread ones, which count as read when they are loaded.
    if (firstUnread >= 0)
      this.firstUnreadKey = firstUnread ? messageKey(shown[firstUnread].message) : undefined;
    const elements = shown.flatMap(({ message, element }, index) =>
      index > 0 && messageKey(message) === this.firstUnreadKey ? [this.separator, element] : [element],
    );
    this.scroll.keepPlace(() => {
      this.scroller.classList.toggle('more', hasOlder);
      syncChildren(this.posts, elements);
      syncChildren(this.scroller, [elements.length ? this.posts : renderBlankSlate(conversation)]);
    });
  }

  /** After the user has sent a message: removes the separator and scrolls to the end. */
  followOwnMessage() {
    this.firstUnreadKey = undefined;
    this.scrollToEnd();
  }

  scrollToEnd() {
    this.scroll.scrollToEnd();
  }

  /** Shows the loading indicator only in an empty area, so that it does not replace messages. */
  showLoading() {
    if (!this.isEmpty || this.scroller.querySelector('.spinner')) return;
    this.scroller.replaceChildren();
    new Spinner({ parent: this.scroller });
  }

  hideLoading() {
    this.scroller.querySelector(':scope > .spinner')?.remove();
  }

  showFailure(failure: HTMLElement) {
    if (this.isEmpty) this.scroller.replaceChildren(failure);
  }

  clear() {
    this.rendered.clear();
    this.posts.replaceChildren();
    this.scroller.replaceChildren();
    this.scroller.classList.remove('more');
    this.followOwnMessage();
  }

  dispose() {
    this.videos.dispose();
    this.scroll.dispose();
  }

  private updatePosts(messages: ChatMessage[], options: PostOptions) {
    const today = new Date().toDateString();
    const former = today === this.renderedOn ? this.rendered : undefined;
    this.renderedOn = today;
    this.rendered = new Map();
    return messages.flatMap(message => {
      const known = former?.get(messageKey(message));
      const element =
        known && looksTheSame(known.message, message) ? known.element : renderPost(message, options);
      this.rendered.set(messageKey(message), { message, element });
      return element ? [{ message, element }] : [];
    });
  }

  private getMaxImageWidth(): number {
    if (we.authMgr.isAdminPanel()) return 383;
    // Cached messages are rendered before the area is in the page and has a width.
    const { clientWidth } = this.content;
    if (clientWidth) last = { width: clientWidth, windowWidth: innerWidth };
    const width = last.windowWidth === innerWidth ? last.width : innerWidth;
    if (App.isMobile && !App.isCompact) return Math.min(0.75 * width - 42, App.isIOS ? 408 : 330);
    return 0.75 * (width - 30) - 42;
  }
}

function renderBlankSlate(conversation: ConversationEntity) {
  const isGroup = conversation.type === 'group';
  const fallback = isGroup ? we.i18n.get('widget.chat.conversation.blankslate.group') : undefined;
  const name = getConversationName(conversation, { fallback }).trim();
  return createTextEl('div', 'blankslate', we.i18n.get('widget.chat.conversation.blankslate', name));
}
