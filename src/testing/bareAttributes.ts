/** Payloads for tests of the rule that sanitised markup is changed only through the DOM. */

/** jsdom, like older browsers, serialises "<" in attribute values bare: string operations can take it for a tag. */
export const hiddenInAttributes = [
  '<p title="<table><img src=x onerror=alert(1)></table>">x</p>',
  '<p title="><img src=x onerror=alert(1)>">x</p>',
  '<p><a href="\u0001\u202Fjavascript:alert(1)">x</a></p>',
];

/** The elements inside `root` that would run script. */
export const findScripts = (root: Element): string[] =>
  [...root.querySelectorAll('[onerror], a')]
    .filter(element => !(element instanceof HTMLAnchorElement) || element.protocol === 'javascript:')
    .map(element => element.outerHTML);
