/**
 * Makes `nodes` the element's children. Nodes that are already in place are not touched, so they keep focus, selection
 * and images.
 */
export function syncChildren(parent: Element, nodes: Element[]) {
  const wanted = new Set(nodes);
  for (const child of [...parent.children]) if (!wanted.has(child)) child.remove();
  let next = parent.firstElementChild;
  for (const node of nodes) {
    if (node === next) next = next.nextElementSibling;
    else parent.insertBefore(node, next);
  }
}
