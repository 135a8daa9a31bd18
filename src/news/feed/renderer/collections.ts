/** Renders the posts of a collection, and the link from a post back to its collection. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Post, PostContents } from '~/foundation/server/records';
import { createAppLink } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import { getCollectionPosts, getCollectionTitle, getParentCollection } from '../../models/collections';
import { getPostPath } from '../../models/paths';
import type { FeedRenderer } from './FeedRenderer';
import type { FeedRendererOptions } from './options';

/** Also caches the listed posts, so that they open without a request. */
export function _getCollectionPosts(collection: Post, markup?: string): { posts: Post[]; content: string } {
  for (const child of collection.source?.collection?.children?.data ?? []) we.cacheMgr.savePost(child);
  return getCollectionPosts(collection, markup);
}

/** Returns the text of the collection, and the list of its posts, which follows the text. */
export function _renderCollection(
  this: FeedRenderer,
  collection: Post,
  { content: markup }: PostContents,
): { content: string; list: HTMLElement } {
  const { posts, content } = this._getCollectionPosts(collection, markup);
  const list = domUtil.createEl('div', 'post-collection feed');
  const Renderer = this.constructor as new (options: FeedRendererOptions) => FeedRenderer;
  const renderer = new Renderer({
    parent: list,
    type: 'posts',
    useFirstPostEnlarging: false,
    noInteractions: true,
    noAuthor: true,
    useSynchronousRendering: true,
    preventPostCaching: true,
    noCollectionInfo: true,
  });
  renderer.render({ data: posts, total: posts.length });

  const view = parseInert(sanitize(content, 'basic'));
  const editorial = view.querySelector('.editorial');
  if (editorial) view.prepend(editorial);
  return { content: view.innerHTML, list };
}

export function _getCollectionLink(post: Post): HTMLElement | null {
  const collection = getParentCollection(post);
  if (!collection || !we.i18n.getContent(collection.contents)) return null;
  const link = createAppLink(getPostPath(collection.id, 'collections'), 'collection-link');
  link.textContent = getCollectionTitle(collection);
  return link;
}
