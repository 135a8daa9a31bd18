/** Helpers to test that sanitised markup is only changed through the DOM, not by string operations. */
import { onTestFinished } from 'vitest';

/** Until the test ends, `innerHTML` does not encode "<" and ">" in attribute values, as in older browsers. */
export function serializeAttributesBare() {
  const original = Object.getOwnPropertyDescriptor(Element.prototype, 'innerHTML') as PropertyDescriptor;
  const decodeBrackets = (tag: string) => tag.replaceAll('&lt;', '<').replaceAll('&gt;', '>');
  Object.defineProperty(Element.prototype, 'innerHTML', {
    ...original,
    get() {
      return original.get?.call(this).replace(/<[^>]*>/g, decodeBrackets);
    },
  });
  onTestFinished(() => void Object.defineProperty(Element.prototype, 'innerHTML', original));
}

/** Harmless markup, from which a string operation after sanitising can create a script. */
export const hiddenInAttributes = [
  '<p title="<table><img src=x onerror=alert(1)></table>">x</p>',
  '<p><a href="\u0001\u202Fjavascript:alert(1)">x</a></p>',
];

/** Returns the elements inside `root` that would run a script. */
export const findScripts = (root: Element): string[] =>
  [...root.querySelectorAll('[onerror], a')]
    .filter(element => !(element instanceof HTMLAnchorElement) || element.protocol === 'javascript:')
    .map(element => element.outerHTML);
