/** Turns the live widgets of the editor back into the markup in which they are stored. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import type { WidgetValues } from '~/content/widgets/ContentWidget';
import { readWidgetValues } from '~/content/widgets/widgetValues';
import { parseInert } from '~/ui/util/inertHtml';
import { editorWidgetClasses } from './editorWidgetClasses';

const CLASS_ATTRIBUTE = 'data-react-src';
export const ID_ATTRIBUTE = 'data-react-widget-id';
export const WIDGET_SELECTOR = `div[${CLASS_ATTRIBUTE}]`;

export const hasLiveWidgets = (html: string) => html.includes(CLASS_ATTRIBUTE);

export const getClassName = (element?: Element | null) => element?.getAttribute(CLASS_ATTRIBUTE) ?? '';

const getValues = (element: Element): WidgetValues => readWidgetValues(element) ?? {};

/** Inner widgets come first, so that a container finds stored markup in its regions. */
function convertDescendants(root: Element) {
  for (const element of [...root.querySelectorAll(WIDGET_SELECTOR)].reverse()) {
    const code = editorWidgetClasses
      .get(getClassName(element))
      ?.getCode(getValues(element), element.outerHTML);
    if (code) element.replaceWith(...parseInert(code).childNodes);
    else
      for (const name of [CLASS_ATTRIBUTE, ID_ATTRIBUTE, 'data-react-values']) element.removeAttribute(name);
  }
}

export function convertWidgetsToCode(html: string): string {
  if (!hasLiveWidgets(html)) return html;
  const root = parseInert(html);
  convertDescendants(root);
  // Some classes keep an empty region open with the editor's filler.
  for (const filler of root.querySelectorAll(`br[${editorMarkup.bogusAttribute}]`)) filler.remove();
  return root.innerHTML;
}

/** A widget in the editor as its class needs it, or nothing if the element is none. */
export function readPlacedWidget(editor: Editor, element: Element) {
  const widget = editorWidgetClasses.get(getClassName(element));
  const wrapper = widget && parseInert(editor.serializer.serialize(element)).firstElementChild;
  if (!wrapper) return undefined;
  convertDescendants(wrapper);
  return { widget, values: getValues(element), wrapperHTML: wrapper.outerHTML };
}
