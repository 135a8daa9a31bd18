/** Keeps the lines of imported HTML apart whose elements are later replaced by their content. */
import { unwrap } from '../inertHtml';

const replaced =
  'address|article|aside|caption|center|dd|details|dir|dl|dt|fieldset|figcaption|footer|form|h[456]|header|legend|main|menu|' +
  'nav|pre|section|summary';
const isReplaced = new RegExp(`^(?:${replaced})$`);
const isLine = new RegExp(`^(?:${replaced}|blockquote|div|figure|h[123r]|li|[ou]l|p|table)$`);
/** Blocks, like widgets, read their own markup, so it is not changed. */
const isOpaque = /-|^(?:script|style)$/;

const replacedTag = new RegExp(`<(?:${replaced})[\\s/>]`, 'i');

/** Whether `keepLines` may find something in this markup. */
export const hasReplacedLines = (html: string) => replacedTag.test(html);

/** Reads what the fields of a form cannot replace: `form.childNodes` may be its field of that name. */
const read = <Key extends keyof Element>(element: Element, key: Key): Element[Key] =>
  Reflect.get(Element.prototype, key, element);

/**
 * Puts each line of text in these elements into a `div`. Returns whether the parent itself has text. The elements stay:
 * moving their content out of very many of them would take seconds.
 */
export function keepLines(parent: Element): boolean {
  let line: Node[] = [];
  let hasText = false;
  let hasAnyText = false;
  const endLine = () => {
    if (hasText && isReplaced.test(read(parent, 'localName'))) {
      const wrapper = read(parent, 'ownerDocument').createElement('div');
      read(parent, 'insertBefore').call(parent, wrapper, line[0]);
      // One by one: a very long list of arguments would be an error.
      for (const node of line) wrapper.append(node);
    }
    line = [];
    hasText = false;
  };
  for (const node of [...read(parent, 'childNodes')]) {
    const element = node instanceof Element ? node : undefined;
    const name = element && read(element, 'localName');
    const canEnter =
      name && !isOpaque.test(name) && !read(element, 'hasAttribute').call(element, 'data-widget-src');
    const isText = canEnter
      ? keepLines(element)
      : node.nodeType === Node.TEXT_NODE && /\S/.test(node.nodeValue ?? '');
    if (name && isLine.test(name)) {
      endLine();
      // The parser moves what is in a table, but not in a cell, above the table. The editor would drop it.
      if (name === 'caption') unwrap(element);
    } else {
      line.push(node);
      hasText ||= isText;
      hasAnyText ||= isText;
    }
  }
  endLine();
  return hasAnyText;
}
