/** Reads the widget markup inside rendered content. */
import { escapeText, toPlainText } from '~/ui/util/text/plainText';
import { decodeArrows } from '~/ui/util/ui/html';
import type { ContentWidget, VisibilityConditions, WidgetConfig, WidgetOptions } from './ContentWidget';
import { _renderTemplate, renderMarkupTemplate, type WidgetVariables } from './widgetVariables';

export interface WidgetDescriptor {
  el: HTMLElement;
  /** "internal://" and the full name of the class. */
  location: string;
  /** The class gets this very record. */
  config: WidgetConfig;
  opts: WidgetOptions;
  /** Whether the widget was placed; absent until that is known. */
  success?: boolean;
  /** Once it is placed. */
  widget?: ContentWidget;
}

const CONF_PREFIX = 'data-widget-conf-';
const widgetSelector = '[data-widget-src]';
/** The editor's own view of some widgets keeps the attribute, but empty. */
export const editorWidgetSelector = 'div[data-widget-src]:not([data-widget-src=""])';

type Attribute = Pick<Attr, 'name' | 'value'>;
type Filter = (attribute: Attribute) => Attribute | undefined;

/** The settings, by their keys. */
export const _filterWidgetConfAttr: Filter = ({ name, value }) =>
  name.startsWith(CONF_PREFIX)
    ? { name: name.slice(CONF_PREFIX.length), value: decodeArrows(value) }
    : undefined;

/** What goes back into the markup when it is written again. */
export const _filterWidgetAttr: Filter = ({ name, value }) => {
  const isKept =
    name === 'class' || name === 'style' || (name.startsWith('data-widget-') && name !== 'data-widget-src');
  return value && isKept ? { name, value } : undefined;
};

const readAttributes = (element: Element, filter: Filter): Record<string, string> =>
  Object.fromEntries(
    [...element.attributes].flatMap(attribute => {
      const kept = filter(attribute);
      return kept ? [[kept.name, kept.value]] : [];
    }),
  );

/** In the editor placeholders stay as they are stored: what stands here is saved again, for all readers. */
function describe(el: HTMLElement, variables: WidgetVariables, isEditor: boolean): WidgetDescriptor {
  const fill = (text?: string) => (isEditor ? text : _renderTemplate(text, variables));
  const fillMarkup = (html: string) => (isEditor ? html : renderMarkupTemplate(html, variables));
  const read = (name: string) => el.getAttribute(`data-widget-${name}`) ?? undefined;

  const settings = readAttributes(el, _filterWidgetConfAttr);
  const title = fillMarkup(escapeText(toPlainText(read('title'))));
  const onCard = read('on-card');
  const visibility: VisibilityConditions = {
    environment: { onlyif: fill(read('visible-onlyif')), unless: fill(read('visible-unless')) },
    groups: { onlyif: fill(read('visible-onlyif-groups')), unless: fill(read('visible-unless-groups')) },
  };
  const config: WidgetConfig = {
    ...Object.fromEntries(Object.entries(settings).map(([key, value]) => [key, fill(value)])),
    innerHTML: fillMarkup(el.innerHTML),
    outerHTML: fillMarkup(el.outerHTML),
    isEditor,
    hasTitle: !!title,
    onCard: onCard ? onCard === 'true' : undefined,
    visibility,
    attributes: readAttributes(el, _filterWidgetAttr),
  };
  return {
    el,
    location: read('src') ?? '',
    config,
    opts: {
      config,
      onCard: config.onCard,
      title,
      titleLink: fill(read('title-link')),
      version: read('version'),
      visibility,
    },
  };
}

/** The outermost widgets; those inside them come to light when their surroundings have been drawn. */
export function extractWidgets(
  root: HTMLElement,
  variables: WidgetVariables,
  isEditor: boolean,
): WidgetDescriptor[] {
  const selector = isEditor ? editorWidgetSelector : widgetSelector;
  return [...root.querySelectorAll<HTMLElement>(selector)]
    .filter(element => !element.parentElement?.closest(selector))
    .map(element => {
      element.classList.remove('mceNonEditable', ...(isEditor ? ['mceEditable'] : []));
      return describe(element, variables, isEditor);
    });
}
