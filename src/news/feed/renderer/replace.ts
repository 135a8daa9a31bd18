/**
 * Renders a reloaded first page. The user keeps their place, and what they loaded by scrolling stays below the page if
 * the two still connect.
 */
import { keepPlace } from '~/ui/util/keepPlace';
import { getFeedScope } from '../feedScope';
import { findPageEnd, getRowKeys } from '../findPageEnd';
import { isStillListed } from '../isStillListed';
import type { FeedRenderer } from './FeedRenderer';
import { getPlace } from './lists';
import type { FeedResponse, RenderedPost } from './options';

/** With `isWhole`, the page is the whole list, whatever its total. */
export function replace(this: FeedRenderer, page?: FeedResponse | null, offset = 0, isWhole = false) {
  const { options, posts, offset: formerOffset } = this;
  const { useSynchronousRendering } = options;
  const former = [...posts.values()];
  // Read now, because rendering the page updates the cached records.
  const formerKeys = getRowKeys(former.map(({ data }) => data));
  const isRendering = this.channels.size > 0;
  const scope = getFeedScope();
  const hasNewScope = scope !== this.scope;
  this.scope = scope;
  if (former.length) options.useSynchronousRendering = true;
  keepPlace(this.root, () => {
    this.empty();
    this.setOffset(offset);
    this.render(page);
    const last = findPageEnd(getRowKeys([...posts.values()].map(({ data }) => data)), formerKeys);
    if (isWhole || hasNewScope || last < 0 || !this.hasMore()) return;
    const further = former.slice(last + 1).filter(({ data }) => !posts.has(data.id));
    const rest = further.filter(keepListed);
    if (this.type !== 'dashboard') appendPosts(this, rest);
    // Otherwise the channels that are not rendered yet would be missing, as the offset includes them.
    else if (!isRendering) appendChannels(this, rest, formerOffset);
  });
  options.useSynchronousRendering = useSynchronousRendering;
}

function keepListed({ data, el }: RenderedPost): boolean {
  const isKept = isStillListed(data.id);
  if (!isKept) el.remove();
  return isKept;
}

const getBlock = (card: HTMLElement) => card.closest<HTMLElement>('.feed-channel');

function appendPosts(renderer: FeedRenderer, rest: RenderedPost[]) {
  const { posts, root } = renderer;
  const container = getBlock([...posts.values()][0].el) ?? root;
  for (const [index, entry] of rest.entries()) {
    getPlace(renderer, entry.data, index + 1, rest.length + 1, container).append(entry.el);
    posts.set(entry.data.id, entry);
  }
  renderer.offset += rest.length;
}

function appendChannels(renderer: FeedRenderer, rest: RenderedPost[], formerOffset: number) {
  const { posts, root } = renderer;
  const shown = new Set([...posts.values()].map(({ el }) => getBlock(el)?.dataset.channelId));
  for (const entry of rest) {
    const block = getBlock(entry.el);
    if (!block || shown.has(block.dataset.channelId)) continue;
    root.append(block);
    posts.set(entry.data.id, entry);
  }
  renderer.offset = Math.max(renderer.offset, formerOffset);
}
