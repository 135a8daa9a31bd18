/**
 * Renders components into markup that older screens and content build by hand. Only this module creates component
 * roots, one per element. `mount` renders synchronously, except when a component's effect calls it.
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';

type Container = Element | DocumentFragment;
const roots = new WeakMap<Container, Root>();

/** Collects errors while `safeUnmount` runs; all others go to the page's error handler. */
let unmountFailures: unknown[] | undefined;
const onUncaughtError = (error: unknown) => {
  if (unmountFailures) unmountFailures.push(error);
  else reportError(error);
};

/** Renders the component into the element, or updates it if it is already mounted there. */
export function mount(container: Container, content: ReactNode) {
  let root = roots.get(container);
  if (!root) {
    root = createRoot(container, { onUncaughtError });
    roots.set(container, root);
  }
  const mounted = root;
  flushSync(() => mounted.render(content));
}

export function unmount(container: Container): boolean {
  const root = roots.get(container);
  if (!root) return false;
  roots.delete(container);
  root.unmount();
  return true;
}

/**
 * Returns a fragment with the rendered component, which can be inserted anywhere. It includes the root's element,
 * which has no box (`display: contents`) but is needed for the component's events.
 */
export function renderToFragment(content: ReactNode): DocumentFragment {
  const fragment = document.createDocumentFragment();
  const host = document.createElement('div');
  host.style.display = 'contents';
  fragment.append(host);
  mount(host, content);
  return fragment;
}

/** Unmounts the component at the node. Errors are caught. */
export function safeUnmount(node: Container | null | undefined): boolean {
  const outerFailures = unmountFailures;
  const failures: unknown[] = [];
  unmountFailures = failures;
  try {
    return !!node && unmount(node) && !failures.length;
  } catch {
    return false;
  } finally {
    unmountFailures = outerFailures;
  }
}
