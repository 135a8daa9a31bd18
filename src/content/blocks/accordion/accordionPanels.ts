/** Reads and writes an accordion's panels, which are stored as the element's inner markup. */
import { getMarkup, joinMarkup, type Markup, markup } from '~/foundation/app/markup';
import { editorMarkup } from '../../editorMarkup';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { ContentBlockVisibility } from '../ContentBlockVisibility';

export const accordionBlockName = 'accordion-block';

export interface AccordionPanel {
  title?: Markup;
  content?: Markup;
}

const TITLE = 'div[data-title]';
const CONTENT = 'div[data-content]';

const findPanels = (block: Element) =>
  [...ContentBlockVisibility.getParseRootEl(block).children].filter(child =>
    child.matches('div[data-panel]'),
  );

/** Title and content can be in any order, and each can contain a nested accordion. */
function readPanel(panel: Element): AccordionPanel {
  const first = panel.querySelector(`${TITLE}, ${CONTENT}`);
  if (!first) return {};
  const findOther = (selector: string) =>
    [...panel.querySelectorAll(selector)].find(part => !first.contains(part));
  const [title, content] = first.matches(TITLE) ? [first, findOther(CONTENT)] : [findOther(TITLE), first];
  return { title: title && getMarkup(title), content: content && getMarkup(content) };
}

/** Returns the panels as they are in the element; in the editor this includes its own markup. */
export const readAccordionPanels = (block: Element): AccordionPanel[] => findPanels(block).map(readPanel);

/** Returns the panels as they would be stored. */
export function parseAccordionPanels(block: Element): AccordionPanel[] {
  const isEdited = ContentBlockUtil.isInEditor(block) && !ContentBlockUtil.isLegacyWrapped(block);
  const editor = isEdited && ContentBlockUtil.getEditor(block);
  if (!editor) return readAccordionPanels(block);
  return findPanels(block).map(panel =>
    readPanel(ContentBlockVisibility.cleanupElementForConfig(panel, editor)),
  );
}

export const serializeAccordionPanels = (panels: AccordionPanel[]) =>
  joinMarkup(
    panels.flatMap(({ title, content }) => [
      markup`<div data-panel=""><div data-title="">`,
      title || editorMarkup.bogusLineBreak,
      markup`</div><div data-content="">`,
      content || editorMarkup.bogusLineBreak,
      markup`</div></div>`,
    ]),
  );
