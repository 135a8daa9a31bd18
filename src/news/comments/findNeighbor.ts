/** Returns the element to focus after a comment is deleted: the next comment, the previous one, or the section. */
export function findNeighbor(comment: Element): HTMLElement | null {
  const others = [
    ...(comment.parentElement?.querySelectorAll<HTMLElement>(':scope > .comment:not([inert])') ?? []),
  ].filter(other => other !== comment);
  const follows = (other: Element) =>
    comment.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING;
  return others.find(follows) ?? others.at(-1) ?? comment.closest('.comments-section');
}
