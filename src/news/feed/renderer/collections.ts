/**
 * Collections: posts that list others. Their text holds blocks that stand for the listed posts, some of them only for
 * people with certain tags; a listed post leads back to its collection.
 */
import { domUtil } from '~/foundation/app/domUtil';
import type { Post, PostContents } from '~/foundation/server/records';
import { createAppLink } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';
import { getPostPath } from '../../models/paths';
import type { FeedRenderer } from './FeedRenderer';
import type { FeedRendererOptions } from './options';

export function _checkCondition(tag: string): boolean {
  if (!we.authMgr.hasUser()) return false;
  const name = tag.trim().replace(/^(?:user|branch)-tag:/, '');
  return !!name && we.authMgr.hasTag(name);
}

/** Each condition is a list of tags that must all apply; one condition is enough. */
export function _appliesToConditions(this: FeedRenderer, { source }: Post): boolean {
  const conditions = source?.collection?.conditions;
  if (!conditions?.length) return true;
  return conditions.some(tags => tags.split(',').every(tag => this._checkCondition(tag)));
}

/** The blocks for other posts directly inside the markup. */
const getBlocks = (container: Element) =>
  [...container.children].filter((block): block is HTMLElement =>
    block.matches('div[data-type="condition"], div[data-type="postPreview"]'),
  );

/** The posts that the collection shows to this user, and what remains of its text. */
export function _getCollectionPosts(
  this: FeedRenderer,
  collection: Post,
  markup?: string,
): { posts: Post[]; content: string } {
  for (const child of collection.source?.collection?.children?.data ?? []) we.cacheMgr.savePost(child);
  const posts: Post[] = [];
  const ids: string[] = [];
  const text = parseInert(sanitize(markup, 'basic'));
  for (const block of getBlocks(text)) {
    if (block.dataset.postId === collection.id) continue;
    if (block.dataset.type === 'condition') this._parseCondition(block, collection, posts, ids);
    else if (!addPost(block, posts, ids)) continue;
    block.remove();
  }
  return { posts, content: text.innerHTML };
}

export function _parseCondition(
  this: FeedRenderer,
  condition: HTMLElement,
  collection: Post,
  posts: Post[],
  ids: string[],
) {
  if (!this._checkCondition(condition.dataset.cond ?? '')) return;
  for (const block of getBlocks(parseInert(sanitize(condition.innerHTML, 'basic')))) {
    if (block.dataset.postId === collection.id) continue;
    if (block.dataset.type === 'condition') this._parseCondition(block, collection, posts, ids);
    else addPost(block, posts, ids);
  }
}

/** False for a post that is not known here: its block stays in the text. */
function addPost({ dataset }: HTMLElement, posts: Post[], ids: string[]): boolean {
  const id = dataset.postId ?? '';
  if (ids.includes(id)) return true;
  const post = we.cacheMgr.getPost(id);
  if (!post) return false;
  ids.push(id);
  posts.push(post);
  return true;
}

/** The text of the collection with the list of its posts, as markup. */
export function _renderCollection(
  this: FeedRenderer,
  collection: Post,
  { content: markup }: PostContents,
): { content: string } {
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
  view.append(list);
  const editorial = view.querySelector('.editorial');
  if (editorial) view.prepend(editorial);
  return { content: view.innerHTML };
}

export function _getCollectionLink({ source }: Post): HTMLElement | null {
  const { parent, parentID } = source?.collection ?? {};
  const collection = parent ?? we.cacheMgr.getPost(parentID?.replace(/-public$/i, ''));
  const contents = collection && we.i18n.getContent(collection.contents);
  if (!contents) return null;
  const { kicker, feedTitle, title } = contents;
  const link = createAppLink(getPostPath(collection.id, 'collections'), 'collection-link');
  link.textContent = [
    we.i18n.get('post.title.collection'),
    we.i18n.get('post.title.collection.separator'),
    kicker && `${toPlainText(kicker)}: `,
    toPlainText(feedTitle || title),
  ]
    .filter(Boolean)
    .join('');
  return link;
}
