/**
 * Components inside markup that older screens and content build by hand. Only this module creates component
 * roots: each element keeps its own, and rendering is finished when `mount` returns (when called from plain code).
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';

type Container = Element | DocumentFragment;
const roots = new WeakMap<Container, Root>();

/** Collects what fails while `safeUnmount` takes components down; all else goes to the page's error handler. */
let unmountFailures: unknown[] | undefined;
const onUncaughtError = (error: unknown) => {
  if (unmountFailures) unmountFailures.push(error);
  else reportError(error);
};

/** Renders the component into the element, or renders it again where it already stands. */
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
 * A fragment with the rendered component, to be inserted anywhere. An element without a box of its own goes along:
 * the component hears its events through it.
 */
export function renderToFragment(content: ReactNode): DocumentFragment {
  const fragment = document.createDocumentFragment();
  const host = document.createElement('div');
  host.style.display = 'contents';
  fragment.append(host);
  mount(host, content);
  return fragment;
}

/** Unmounts what is mounted at the node; a failure does not escape. */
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
