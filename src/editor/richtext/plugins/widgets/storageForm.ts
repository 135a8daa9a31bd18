/**
 * Converts the editor's live widgets back to stored markup. Widget classes add defaults and drop unknown content, so an
 * unchanged widget is instead replaced with its original box, which contains the exact markup.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import type { WidgetValues } from '~/content/widgets/ContentWidget';
import { readWidgetValues } from '~/content/widgets/widgetValues';
import { parseStored } from '~/ui/util/inertHtml';
import { editorWidgetClasses } from './editorWidgetClasses';

const CLASS_ATTRIBUTE = 'data-react-src';
export const ID_ATTRIBUTE = 'data-react-widget-id';
export const WIDGET_SELECTOR = `div[${CLASS_ATTRIBUTE}]`;

export const hasLiveWidgets = (html: string) => html.includes(CLASS_ATTRIBUTE);

export const getClassName = (element?: Element | null) => element?.getAttribute(CLASS_ATTRIBUTE) ?? '';

const getValues = (element: Element): WidgetValues => readWidgetValues(element) ?? {};

interface Origin {
  box: Element;
  /** The code that the class writes for the unchanged widget. */
  codes: Set<string | undefined>;
}

/** By widget id, which undo restores together with the widget. */
const origins = new WeakMap<Editor, Map<string | null, Origin>>();

const getOrigin = (editor: Editor, element: Element) =>
  origins.get(editor)?.get(element.getAttribute(ID_ATTRIBUTE));

/** Converts inner widgets first, so that outer ones find stored markup in their regions. */
function convertDescendants(editor: Editor, root: Element) {
  for (const element of [...root.querySelectorAll(WIDGET_SELECTOR)].reverse()) {
    const code = editorWidgetClasses
      .get(getClassName(element))
      ?.getCode(getValues(element), element.outerHTML);
    const origin = getOrigin(editor, element);
    if (origin?.codes.has(code)) element.replaceWith(origin.box.cloneNode(true));
    else if (code) element.replaceWith(...parseStored(code).childNodes);
    else
      for (const name of [CLASS_ATTRIBUTE, ID_ATTRIBUTE, 'data-react-values']) element.removeAttribute(name);
  }
}

export function convertWidgetsToCode(editor: Editor, html: string): string {
  if (!hasLiveWidgets(html)) return html;
  const root = parseStored(html);
  convertDescendants(editor, root);
  // Some classes insert the editor's line break to keep an empty region editable.
  for (const filler of root.querySelectorAll(`br[${editorMarkup.bogusAttribute}]`)) filler.remove();
  return root.innerHTML;
}

/** Returns a widget of the editor in the form its class needs, or undefined if the element is not a widget. */
export function readPlacedWidget(editor: Editor, element: Element) {
  const widget = editorWidgetClasses.get(getClassName(element));
  const wrapper = widget && parseStored(editor.serializer.serialize(element)).firstElementChild;
  if (!wrapper) return undefined;
  convertDescendants(editor, wrapper);
  return { widget, values: getValues(element), wrapperHTML: wrapper.outerHTML };
}

function getCurrentCode(editor: Editor, element: Element) {
  const placed = readPlacedWidget(editor, element);
  return placed?.widget.getCode(placed.values, placed.wrapperHTML);
}

/** Call it for inner widgets first. */
export function rememberOrigin(editor: Editor, element: Element, box: Element) {
  const origin = { box, codes: new Set([getCurrentCode(editor, element)]) };
  origins.set(editor, (origins.get(editor) ?? new Map()).set(element.getAttribute(ID_ATTRIBUTE), origin));
}

/**
 * Runs a change inside a widget that was not made by the user. If the widget was unchanged, it still counts as
 * unchanged.
 */
export function withoutWidgetChange(editor: Editor, region: Element, change: () => void) {
  const element = region.closest(WIDGET_SELECTOR);
  const codes = element && getOrigin(editor, element)?.codes;
  if (!element || !codes?.has(getCurrentCode(editor, element))) return change();
  change();
  codes.add(getCurrentCode(editor, element));
}
