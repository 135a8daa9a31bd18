/** Removes markup that must not be pasted into the editor or stored. */
import { unwrap } from '~/ui/util/inertHtml';
import { convertWordLists } from './convertWordLists';
import { isReservedAnchorId } from './plugins/anchor/anchors';

const getData = (image: Element) => /^\s*data:[^,]*,(.+)/is.exec(image.getAttribute('src') ?? '')?.[1];

/** The data of images that are part of the markup itself, as in some imported posts. */
export const getEmbeddedImages = (root: Element) =>
  new Set([...root.querySelectorAll('img[src]')].map(getData).filter(data => data !== undefined));

/**
 * These images exist only on this device, or would be stored as very long data URLs. `stored` are embedded images that
 * the stored text has had before.
 */
export function removeLocalImages(root: Element, stored?: ReadonlySet<string>) {
  for (const image of root.querySelectorAll('img'))
    if (/^\s*(data|blob|file):/i.test(image.getAttribute('src') ?? '') && !stored?.has(getData(image) ?? ''))
      image.remove();
}

function rename(element: Element, tag: string) {
  const renamed = element.ownerDocument.createElement(tag);
  renamed.append(...element.childNodes);
  element.replaceWith(renamed);
  return renamed;
}

/** The remarks of a document's reviewers, and the marks that lead to them. */
const REMARKS = '.MsoCommentReference, [style*="mso-element:comment"]';

function removeUnseen(root: Element) {
  const comments = root.ownerDocument.createNodeIterator(root, NodeFilter.SHOW_COMMENT);
  for (let comment = comments.nextNode(); comment; comment = comments.nextNode())
    comment.parentNode?.removeChild(comment);
  for (const element of root.querySelectorAll<HTMLElement>('*'))
    if (
      // The character of an icon would become a letter.
      element.matches(`style, title, xml, iframe, svg, select, textarea, [hidden], .we-icon, ${REMARKS}`) ||
      element.style?.display === 'none'
    )
      element.remove();
}

/** Converts or separates block elements that the editor removes, because their lines would otherwise be joined. */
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

/** Keeps only bold, italic and similar styles. Fonts, sizes and colours are defined by the app. */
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

/**
 * Word processors and web pages generate an id or name such as "_Toc123" for many elements, where nobody meant an anchor.
 * It is kept only if a link leads to it, which may have been pasted before.
 */
function removeGeneratedIds(root: Element, text: Element) {
  const links = [root, text].flatMap(part => [...part.querySelectorAll('a[href^="#"]')]);
  const targets = new Set(links.map(link => link.getAttribute('href')?.slice(1)));
  const isGenerated = (id: string) => !/^[a-z-]+$/i.test(id) && !targets.has(id);
  for (const element of root.querySelectorAll('[id]'))
    if (isGenerated(element.id) || isReservedAnchorId(element.id)) element.removeAttribute('id');
  for (const anchor of root.querySelectorAll('a[name]'))
    if (isGenerated(anchor.getAttribute('name') ?? '')) anchor.removeAttribute('name');
}

/** No classes or data attributes, which could turn foreign markup into the app's widgets, videos or placeholders. */
const keptAttributes = /^(id|style|href|name|target|src|alt|width|height|colspan|rowspan|controls|type)$/;

/**
 * Converts markup copied from word processors and web pages, before the editor applies its allow-list. `text` is what the
 * editor already contains.
 */
export function cleanForeignMarkup(root: Element, text = root) {
  removeUnseen(root);
  convertWordLists(root);
  // Online word processors wrap the selection in a "b" element with normal font weight.
  for (const wrapper of root.querySelectorAll('b'))
    if (wrapper.style.fontWeight === 'normal') unwrap(wrapper);
  for (const struck of root.querySelectorAll('s, strike, del'))
    rename(struck, 'span').style.textDecoration = 'line-through';
  keepLinesApart(root);
  removeGeneratedIds(root, text);
  for (const element of root.querySelectorAll<HTMLElement>('*')) {
    for (const name of element.getAttributeNames())
      if (!keptAttributes.test(name)) element.removeAttribute(name);
    if (element.style) keepOnlyEmphasis(element);
    const isCustom = element.localName.includes('-');
    if (isCustom || element.matches('button') || (element.matches('span, a') && !element.hasAttributes()))
      unwrap(element);
  }
}
