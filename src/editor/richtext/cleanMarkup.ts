/** Removes from markup what must neither be pasted into the editor nor stored. */
import { convertWordLists } from './convertWordLists';
import { isReservedAnchorId } from './plugins/anchor/anchors';

/** Such images exist only on this device, or would be stored as megabytes of text. */
export function removeLocalImages(root: Element) {
  for (const image of root.querySelectorAll('img'))
    if (/^\s*(data|blob|file):/i.test(image.getAttribute('src') ?? '')) image.remove();
}

const unwrap = (element: Element) => element.replaceWith(...element.childNodes);

function rename(element: Element, tag: string) {
  const renamed = element.ownerDocument.createElement(tag);
  renamed.append(...element.childNodes);
  element.replaceWith(renamed);
  return renamed;
}

function removeUnseen(root: Element) {
  const comments = root.ownerDocument.createNodeIterator(root, NodeFilter.SHOW_COMMENT);
  for (let comment = comments.nextNode(); comment; comment = comments.nextNode())
    comment.parentNode?.removeChild(comment);
  for (const element of root.querySelectorAll<HTMLElement>('*'))
    if (
      element.matches('style, title, xml, iframe, svg, select, textarea, [hidden]') ||
      element.style?.display === 'none'
    )
      element.remove();
}

/** Without their tags, neighbouring blocks would run together into one line. */
function keepLinesApart(root: Element) {
  for (const heading of root.querySelectorAll('h4, h5, h6')) rename(heading, 'h3');
  for (const pre of root.querySelectorAll('pre')) {
    const [first, ...lines] = pre.textContent.trimEnd().split('\n');
    pre.replaceChildren(first, ...lines.flatMap(line => [root.ownerDocument.createElement('br'), line]));
  }
  const blocks =
    'address, article, aside, center, dd, details, div, dt, figcaption, figure, footer, header, main, nav, pre, section, summary';
  for (const block of [...root.querySelectorAll(blocks)].reverse()) {
    if (block.querySelector('p, h1, h2, h3, ul, ol, table, blockquote, hr')) unwrap(block);
    else if (block.textContent.trim() || block.querySelector('img, br, video')) rename(block, 'p');
    else block.remove();
  }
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

/** No class and no data attribute: these would turn foreign markup into the app's widgets, videos and placeholders. */
const keptAttributes = /^(id|style|href|name|target|src|alt|width|height|colspan|rowspan|controls|type)$/;

/** Translates what word processors and web pages put on the clipboard, before the editor applies its allow-list. */
export function cleanForeignMarkup(root: Element) {
  removeUnseen(root);
  convertWordLists(root);
  // Online word processors wrap the whole selection in a "b" that is styled not to be bold.
  for (const wrapper of root.querySelectorAll('b'))
    if (wrapper.style.fontWeight === 'normal') unwrap(wrapper);
  for (const struck of root.querySelectorAll('s, strike, del'))
    rename(struck, 'span').style.textDecoration = 'line-through';
  keepLinesApart(root);
  for (const element of root.querySelectorAll<HTMLElement>('*')) {
    for (const name of element.getAttributeNames())
      if (!keptAttributes.test(name)) element.removeAttribute(name);
    if (element.id && isReservedAnchorId(element.id)) element.removeAttribute('id');
    if (element.style) keepOnlyEmphasis(element);
    const isCustom = element.localName.includes('-');
    if (isCustom || element.matches('button') || (element.matches('span') && !element.hasAttributes()))
      unwrap(element);
  }
}
