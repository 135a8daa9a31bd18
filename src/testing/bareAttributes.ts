/** Payloads for tests of the rule that sanitised markup is changed only through the DOM. */
import { onTestFinished } from 'vitest';

/** Until the test ends, `innerHTML` leaves "<" and ">" bare in attribute values, as older browsers do. */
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

/** Harmless as they stand; a string operation on the sanitised markup makes them run. */
export const hiddenInAttributes = [
  '<p title="<table><img src=x onerror=alert(1)></table>">x</p>',
  '<p><a href="\u0001\u202Fjavascript:alert(1)">x</a></p>',
];

/** The elements inside `root` that would run script. */
export const findScripts = (root: Element): string[] =>
  [...root.querySelectorAll('[onerror], a')]
    .filter(element => !(element instanceof HTMLAnchorElement) || element.protocol === 'javascript:')
    .map(element => element.outerHTML);
