/** Tracks blocks whose view is still loading, for code that needs the rendered content. */
const pending = new Map<Element, Promise<unknown>>();

export function trackRendering(block: Element, rendering: Promise<unknown>) {
  const tracked = rendering.finally(() => pending.get(block) === tracked && pending.delete(block));
  pending.set(block, tracked);
}

const findPending = (root: Element, selector: string) =>
  [...pending].filter(([block]) => root.contains(block) && block.matches(selector));

export const hasPendingBlocks = (root: Element, selector = '*') => findPending(root, selector).length > 0;

/** Also waits for blocks inside other blocks. */
export async function whenBlocksRendered(root: Element, selector = '*') {
  while (hasPendingBlocks(root, selector))
    await Promise.all(findPending(root, selector).map(([, rendering]) => rendering));
}
