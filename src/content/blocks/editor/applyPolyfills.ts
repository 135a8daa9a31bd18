/** Prepares the window of the editor's frame for blocks. */
import type { BlockWindow } from '../BlockDefinition';

/** Allows element classes that were compiled to functions to call the base constructor. */
export function applyConstructorAdapter(win: BlockWindow) {
  const Native = win.HTMLElement;
  // biome-ignore lint/correctness/noComponentHookFactories: a constructor, not a component
  function HTMLElement(this: object) {
    return Reflect.construct(Native, [], this.constructor);
  }
  HTMLElement.prototype = Native.prototype;
  HTMLElement.prototype.constructor = HTMLElement;
  Object.assign(win, { HTMLElement: Object.setPrototypeOf(HTMLElement, Native) });
}

export function applyPolyfills(win: BlockWindow) {
  applyConstructorAdapter(win);
}
