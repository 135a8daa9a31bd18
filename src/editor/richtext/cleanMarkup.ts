/** Removes from markup what must neither be pasted into the editor nor stored. */

/** Such images exist only in this browser, or would be stored as megabytes of text. */
export function removeLocalImages(root: Element) {
  for (const image of root.querySelectorAll('img'))
    if (/^\s*(data|blob):/i.test(image.getAttribute('src') ?? '')) image.remove();
}

function rename(element: Element, tag: string) {
  const renamed = element.ownerDocument.createElement(tag);
  renamed.append(...element.childNodes);
  element.replaceWith(renamed);
  return renamed;
}

/** Fonts, sizes and colours come from the app; only emphasis is worth keeping. */
function keepOnlyEmphasis(element: HTMLElement) {
  const { fontWeight, fontStyle, textDecorationLine } = element.style;
  const isBold = fontWeight === 'bold' || Number(fontWeight) >= 600;
  const emphasis = [
    isBold && !element.matches('b, strong, h1, h2, h3, th') && 'font-weight: bold;',
    fontStyle === 'italic' && 'font-style: italic;',
    ['underline', 'line-through'].includes(textDecorationLine) && `text-decoration: ${textDecorationLine};`,
  ].filter(Boolean);
  if (emphasis.length) element.setAttribute('style', emphasis.join(' '));
  else element.removeAttribute('style');
}

/** Translates what word processors and web pages put on the clipboard, before the editor applies its allow-list. */
export function cleanForeignMarkup(root: Element) {
  const comments = root.ownerDocument.createNodeIterator(root, NodeFilter.SHOW_COMMENT);
  for (let comment = comments.nextNode(); comment; comment = comments.nextNode())
    comment.parentNode?.removeChild(comment);
  for (const element of root.querySelectorAll('style, title, xml, iframe, svg')) element.remove();
  for (const element of root.querySelectorAll('[class^="Mso"]')) element.removeAttribute('class');
  // Online word processors wrap the whole selection in a "b" that is styled not to be bold.
  for (const wrapper of root.querySelectorAll('b'))
    if (wrapper.style.fontWeight === 'normal') wrapper.replaceWith(...wrapper.childNodes);
  // Without their tags, neighbouring blocks would run together into one line.
  for (const heading of root.querySelectorAll('h4, h5, h6')) rename(heading, 'h3');
  for (const block of root.querySelectorAll('pre, dt, dd, figcaption, address'))
    rename(block, block.querySelector('p, div, ul, ol, table') ? 'div' : 'p');
  for (const element of root.querySelectorAll<HTMLElement>('[style]')) keepOnlyEmphasis(element);
  for (const span of root.querySelectorAll('span'))
    if (!span.hasAttributes()) span.replaceWith(...span.childNodes);
}
