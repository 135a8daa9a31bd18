/** Blocks render once their view has loaded. Code that works on rendered content waits for that here. */
const pending = new Map<Element, Promise<unknown>>();

export function trackRendering(block: Element, rendering: Promise<unknown>) {
  const tracked = rendering.finally(() => pending.get(block) === tracked && pending.delete(block));
  pending.set(block, tracked);
}

const findPending = (root: Element, selector: string) =>
  [...pending].filter(([block]) => root.contains(block) && block.matches(selector));

export const hasPendingBlocks = (root: Element, selector = '*') => findPending(root, selector).length > 0;

/** Also waits for the blocks that those bring along. */
export async function whenBlocksRendered(root: Element, selector = '*') {
  while (hasPendingBlocks(root, selector))
    await Promise.all(findPending(root, selector).map(([, rendering]) => rendering));
}
