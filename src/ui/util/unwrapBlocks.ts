/**
 * The sanitiser lets every content block through. In what any colleague can write (comments, chat) a block could
 * frame an outside page or join a group, so all but mentions are replaced by their content.
 */
import { parseInert } from './inertHtml';

/** Takes sanitised markup and returns it as inert elements. */
export function unwrapBlocks(html: string): HTMLElement {
  const content = parseInert(html);
  for (const element of content.querySelectorAll(':not(mention-block)'))
    if (element.localName.includes('-')) element.replaceWith(...element.childNodes);
  return content;
}
