/**
 * The library's sanitiser removes attributes whose text looks like code, such as a button's label "Join now -->" or a
 * title "Data: our figures". So they are marked whenever it reads markup, and the marks are removed afterwards.
 */
import type { Editor } from 'hugerte';
import blocks from '~/content/blocks/ContentBlockRegistry';
import { parseStored } from '~/ui/util/inertHtml';
import { markText, textAttributes, unmarkText } from '~/ui/util/ui/html';

function markTexts(root: Element, names: Set<string>): boolean {
  let hasChanged = false;
  for (const element of [root, ...root.querySelectorAll('*')])
    for (const { name, value } of element.attributes) {
      const marked = names.has(name) ? markText(name, value) : value;
      if (marked === value) continue;
      element.setAttribute(name, marked);
      hasChanged = true;
    }
  return hasChanged;
}

export function keepTexts(editor: Editor) {
  editor.on('PreInit', () => {
    const names = new Set([...textAttributes, ...blocks.sanitizerRules.attributes]);
    const markMarkup = (html: string) => {
      const root = parseStored(html);
      return markTexts(root, names) ? root.innerHTML : html;
    };
    const { parser, serializer } = editor;
    const { parse } = parser;
    // Not an event of the editor, because inserted markup is parsed twice, together with the block around it.
    parser.parse = (html, args) => parse(markMarkup(html), args);
    editor.on('PreProcess', ({ node }) => void markTexts(node, names));
    for (const { addAttributeFilter } of [parser, serializer])
      addAttributeFilter([...names].join(','), (nodes, name) => {
        for (const node of nodes) node.attr(name, unmarkText(node.attr(name) ?? ''));
      });

    // Pasted markup has a parser of its own.
    editor.on('PastePreProcess', event => {
      event.content = markMarkup(event.content);
    });
    editor.on(
      'BeforeSetContent',
      event => {
        event.content = unmarkText(event.content);
      },
      true,
    );
  });
}
