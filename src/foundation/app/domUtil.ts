/** The older screens' helper for building and watching markup by hand. */
import { type Markup, setMarkup } from './markup';

type Attributes = Record<string, string | number | boolean | null | undefined>;
type Parent = Element | DocumentFragment;
type Delegate = (this: Element, event: Event, target: Element) => unknown;
type Listener = { event: string; handler: Delegate; listener: EventListener };

/**
 * The browser removes a listener only when it gets the same function again, so `on` keeps each
 * wrapper here for `off` to find. The weak keys let an element be collected together with its
 * entries.
 */
const listeners = new WeakMap<EventTarget, Listener[]>();

/** Text goes through `createTextEl`. */
function createEl<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  className?: string | null,
  html?: Markup | '' | null,
  attributes?: Attributes | null,
  parent?: Parent | null,
): HTMLElementTagNameMap[K];
/**
 * For tag names that are known only as strings; the overload above derives the exact element type
 * from a literal tag.
 */
function createEl(
  tag: string,
  className?: string | null,
  html?: Markup | '' | null,
  attributes?: Attributes | null,
  parent?: Parent | null,
): HTMLElement;
function createEl(
  tag: string,
  className?: string | null,
  html?: Markup | '' | null,
  attributes?: Attributes | null,
  parent?: Parent | null,
) {
  const element = document.createElement(tag);
  if (className) element.className = className;
  if (html) setMarkup(element, html);
  // Null and undefined leave the attribute out, but `false` is written as the text "false". This
  // runs after `className` is set, so a `class` entry here replaces it.
  for (const [name, value] of Object.entries(attributes ?? {}))
    if (value !== null && value !== undefined) element.setAttribute(name, String(value));
  // Appended last, so a parent that is already in the document receives the element with its
  // content and attributes in place.
  parent?.append(element);
  return element;
}

type Attribute = Pick<Attr, 'name' | 'value'>;

/** The attributes that the filter accepts, under the names it gives them. Without a filter, the data attributes. */
function dataset(
  element: HTMLElement | null | undefined,
  filter?: (attribute: Attribute) => Attribute | null | undefined,
): Record<string, string> {
  // Returns a copy, so writing to the result does not change the element. A missing element gives
  // an empty object.
  if (!filter) return { ...element?.dataset } as Record<string, string>;
  // A refused attribute becomes an empty array, which `flatMap` drops. If the filter gives two
  // attributes the same name, the later one wins in the result.
  const accepted = [...(element?.attributes ?? [])].flatMap(
    ({ name, value }) => filter({ name, value }) ?? [],
  );
  return Object.fromEntries(accepted.map(({ name, value }) => [name, value]));
}

/**
 * Parsing and serialising evens out notation: `<br/>` and `<br>` both become `<br>`. The order of
 * attributes and the whitespace between elements still count. A template's content is inert, so
 * images in it are not loaded for the comparison.
 */
function normalised(html: string | null | undefined) {
  const template = document.createElement('template');
  setMarkup(template, (html ?? '') as Markup);
  return template.innerHTML.trim();
}

/** Android web views still fire the event under its older, prefixed name. */
const hasOlderName =
  globalThis.we?.platform === 'android' && 'webkitTransition' in document.documentElement.style;

export const domUtil = {
  supportsAjaxUpload: true,
  transition: 'transition',
  transitionEnd: hasOlderName ? 'webkitTransitionEnd' : 'transitionend',

  createEl,
  dataset,

  text(content: string, parent: Parent) {
    parent.append(document.createTextNode(content));
  },

  /** Calls the handler for events inside descendants that match the selector (event delegation). */
  on(element: EventTarget, event: string, selector: string, handler: Delegate) {
    // `closest` starts at the event's origin and may climb past `element`, so a match outside it
    // has to be rejected. With a list as `element` and the selector `li`, a click on a `span` in
    // an item passes that `li` to the handler. `contains` also accepts `element` itself. Only the
    // nearest match is called, not further matches above it.
    const listener: EventListener = occurred => {
      const origin = occurred.target instanceof Element ? occurred.target : null;
      const target = origin?.closest(selector);
      const isInside = target && (!(element instanceof Element) || element.contains(target));
      if (isInside) handler.call(target, occurred, target);
    };
    element.addEventListener(event, listener);
    // Each call adds a new wrapper, so registering the same handler twice makes it run twice per
    // event.
    listeners.set(element, [...(listeners.get(element) ?? []), { event, handler, listener }]);
  },

  // Removes the handler for all events and selectors that it was registered with on this element.
  // It must be the same function that `on` received; an unknown one changes nothing.
  off(element: EventTarget, handler: Delegate) {
    const known = listeners.get(element) ?? [];
    for (const entry of known)
      if (entry.handler === handler) element.removeEventListener(entry.event, entry.listener);
    listeners.set(
      element,
      known.filter(entry => entry.handler !== handler),
    );
  },

  closest: <T extends Element = HTMLElement>(element: Element | null | undefined, selector: string) =>
    (element?.closest<T>(selector) ?? null) as T | null,
  is: (element: Element | null | undefined, selector: string) => !!element?.matches(selector),
  // The DOM's `contains` is true for the node itself, so that case is excluded unless
  // `includeSelf` is set.
  contains: (container: Node | null | undefined, node: Node | null | undefined, includeSelf = false) =>
    !!container && !!node && container.contains(node) && (includeSelf || container !== node),
  querySelectorAll: <T extends Element = HTMLElement>(parent: ParentNode, selector: string) =>
    Array.from(parent.querySelectorAll<T>(selector)),

  removeEl: (element: ChildNode | null | undefined) => element?.remove(),
  emptyNode: (element: Element | null | undefined) => element?.replaceChildren(),
  replaceEl: (element: ChildNode, replacement: Node) => element.replaceWith(replacement),
  /** Replaces the element with its children. */
  unwrap: (element: Element) => element.replaceWith(...element.childNodes),
  append: (child: Node, parent: Parent) => parent.append(child),
  prepend: (child: Node, parent: Parent) => parent.prepend(child),
  // The node to move comes first here, while the DOM method is called on the reference.
  insertAfter: (element: Node, reference: ChildNode) => reference.after(element),
  insertBefore: (element: Node, reference: ChildNode) => reference.before(element),

  /** Whether two strings are the same markup; missing and empty count as equal. */
  isHTMLEqual: (first: string | null | undefined, second: string | null | undefined) =>
    normalised(first) === normalised(second),
};

declare global {
  var domUtil: typeof import('./domUtil').domUtil;
}
globalThis.domUtil = domUtil;
