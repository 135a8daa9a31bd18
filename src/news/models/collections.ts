/**
 * Collections are posts that list other posts. Their text contains a block for each listed post, some with conditions
 * on the user's tags. A listed post links back to its collection.
 */
import type { Post } from '~/foundation/server/records';
import { parseInert } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';

export function checkCondition(tag: string): boolean {
  if (!we.authMgr.hasUser()) return false;
  const name = tag.trim().replace(/^(?:user|branch)-tag:/, '');
  return !!name && we.authMgr.hasTag(name);
}

/** Each condition is a list of tags that must all match; one matching condition is enough. */
export function appliesToConditions({ source }: Post): boolean {
  const conditions = source?.collection?.conditions;
  return !conditions?.length || conditions.some(tags => tags.split(',').every(checkCondition));
}

/** Returns the collection that lists the post, if it is cached. */
export function getParentCollection({ source }: Post): Post | undefined {
  const { parent, parentID } = source?.collection ?? {};
  return parent ?? ((parentID && we.cacheMgr.getPost(parentID.replace(/-public$/i, ''))) || undefined);
}

/** "Collection", followed by its kicker and title. */
export function getCollectionTitle(collection: Post): string {
  const contents = we.i18n.getContent(collection.contents);
  const name = contents
    ? [
        we.i18n.get('post.title.collection.separator'),
        contents.kicker && `${toPlainText(contents.kicker)}: `,
        toPlainText(contents.feedTitle || contents.title),
      ]
    : [];
  return [we.i18n.get('post.title.collection'), ...name].filter(Boolean).join('');
}

/** The post blocks directly inside the container. */
const getBlocks = (container: Element) =>
  [...container.children].filter((block): block is HTMLElement =>
    block.matches('div[data-type="condition"], div[data-type="postPreview"]'),
  );

/** Returns the collection's posts that this user can see, and its remaining text. */
export function getCollectionPosts(collection: Post, markup?: string): { posts: Post[]; content: string } {
  const children = collection.source?.collection?.children?.data ?? [];
  const posts = new Map<string, Post>();
  /** Returns false for unknown posts and for the collection itself, whose blocks stay in the text. */
  const take = (block: HTMLElement): boolean => {
    const { type, cond = '', postId = '' } = block.dataset;
    if (postId === collection.id) return false;
    if (type === 'condition') {
      if (checkCondition(cond)) getBlocks(block).forEach(take);
      return true;
    }
    const post = we.cacheMgr.getPost(postId) ?? children.find(({ id }) => id === postId);
    if (post) posts.set(post.id, post);
    return !!post;
  };
  const text = parseInert(sanitize(markup, 'basic'));
  for (const block of getBlocks(text)) if (take(block)) block.remove();
  return { posts: [...posts.values()], content: text.innerHTML };
}
