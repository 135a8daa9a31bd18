/**
 * Keeps the scroll position of a conversation: at the end if the user is there, otherwise at the message they are
 * reading.
 */
const NEAR_END = 40;

export class ScrollKeeper {
  isAtEnd = true;
  /** The heights at the last resize, to ignore scroll events caused by resizing. */
  private knownHeights = '';
  private readonly observer = globalThis.ResizeObserver && new ResizeObserver(() => this.followEnd());

  constructor(
    private readonly content: HTMLElement,
    private readonly posts: HTMLElement,
    /** Called when the user has scrolled to the end. */
    private readonly onEnd: () => void,
  ) {
    content.addEventListener('scroll', () => this.onScroll(), { passive: true });
    this.observer?.observe(content);
    this.observer?.observe(posts);
  }

  /** Runs a change of the posts without moving the visible ones. */
  keepPlace(change: () => void) {
    this.notePlace();
    const anchor = this.isAtEnd ? undefined : this.findVisiblePost();
    const before = anchor?.getBoundingClientRect().top ?? 0;
    change();
    const shift = anchor?.isConnected ? anchor.getBoundingClientRect().top - before : 0;
    if (shift) this.content.scrollTop += shift;
    this.followEnd();
  }

  scrollToEnd() {
    this.isAtEnd = true;
    this.followEnd();
  }

  dispose() {
    this.observer?.disconnect();
  }

  private get heights() {
    return `${this.content.scrollHeight} ${this.content.clientHeight}`;
  }

  private onScroll() {
    const wasAtEnd = this.isAtEnd;
    this.notePlace();
    if (this.isAtEnd && !wasAtEnd) this.onEnd();
  }

  private notePlace() {
    if (this.heights !== this.knownHeights) return;
    const { scrollTop, scrollHeight, clientHeight } = this.content;
    this.isAtEnd = scrollHeight - clientHeight - scrollTop <= NEAR_END;
  }

  private followEnd() {
    this.knownHeights = this.heights;
    if (this.isAtEnd) this.content.scrollTop = this.content.scrollHeight;
  }

  private findVisiblePost() {
    const { top } = this.content.getBoundingClientRect();
    return [...this.posts.children].find(
      post => post.classList.contains('post') && post.getBoundingClientRect().bottom > top,
    );
  }
}
