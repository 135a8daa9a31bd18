/** Gives bullets and numbers the colour of the first text in their item. */
import type { Editor } from 'hugerte';
import { isElement } from '../regions';

const hasColor = ({ style }: HTMLElement) => !!style.color && style.color !== 'initial';

function getLeadingColor(item: Element): string {
  for (let node = item.firstChild; isElement(node) && !node.matches('ol, ul'); node = node.firstChild)
    if (hasColor(node)) return node.style.color;
  return '';
}

/** Prevents the rest of the text from inheriting the item's colour. Nested lists cannot be inside a span. */
function resetInheritedColor(editor: Editor, item: Element) {
  const isInline = (node: Node) => !editor.dom.isBlock(node);
  if ([...item.childNodes].filter(isInline).length < 2) return;
  const bookmark = editor.selection.getBookmark();
  const wrapper = editor.dom.create('span');
  editor.dom.setStyle(wrapper, 'color', 'initial');
  wrapper.append(...[...item.childNodes].filter(isInline));
  item.prepend(wrapper);
  editor.selection.moveToBookmark(bookmark);
}

function adjustList(editor: Editor) {
  const node = editor.selection.getNode();
  for (const item of (node.closest('ol, ul') ?? node).querySelectorAll('li')) {
    const color = getLeadingColor(item);
    if (color) resetInheritedColor(editor, item);
    if (color !== item.style.color) editor.dom.setStyle(item, 'color', color);
  }
}

/** Both events are fired before the command's undo step is recorded, so the adjustment is part of it. */
export function attachListColors(editor: Editor) {
  editor.on('ExecCommand', ({ command }) => {
    if (/^Insert(Uno|O)rderedList$/i.test(command)) adjustList(editor);
  });
  editor.on('FormatApply FormatRemove', ({ format }) => {
    if (format === 'forecolor') adjustList(editor);
  });
}
