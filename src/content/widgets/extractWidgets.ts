/** Finds the widget markup in rendered content and reads its settings. */
import { escapeText, getMarkup, getOuterMarkup, type Markup } from '~/foundation/app/markup';
import { toPlainText } from '~/ui/util/text/plainText';
import { decodeArrows } from '~/ui/util/ui/html';
import type { ContentWidget, VisibilityConditions, WidgetConfig, WidgetOptions } from './ContentWidget';
import { _renderTemplate, renderMarkupTemplate, type WidgetVariables } from './widgetVariables';

export interface WidgetDescriptor {
  el: HTMLElement;
  /** "internal://" and the full name of the class. */
  location: string;
  /** Passed to the class by reference. */
  config: WidgetConfig;
  opts: WidgetOptions;
  /** Whether the widget was placed; undefined while it is loading. */
  success?: boolean;
  /** Set once it is placed. */
  widget?: ContentWidget;
}

const CONF_PREFIX = 'data-widget-conf-';
const widgetSelector = '[data-widget-src]';
/** In the editor, some widgets have an empty attribute, which is ignored. */
export const editorWidgetSelector = 'div[data-widget-src]:not([data-widget-src=""])';

type Attribute = Pick<Attr, 'name' | 'value'>;
type Filter = (attribute: Attribute) => Attribute | undefined;

/** Keeps the settings, without their prefix. */
export const _filterWidgetConfAttr: Filter = ({ name, value }) =>
  name.startsWith(CONF_PREFIX)
    ? { name: name.slice(CONF_PREFIX.length), value: decodeArrows(value) }
    : undefined;

/** Keeps the attributes that are written back to the markup. */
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

/** In the editor, placeholders are not replaced, because the content is saved again for all readers. */
function describe(el: HTMLElement, variables: WidgetVariables, isEditor: boolean): WidgetDescriptor {
  const fill = (text?: string) => (isEditor || !text ? text : _renderTemplate(text, variables));
  const fillMarkup = (html: Markup) => (isEditor ? html : renderMarkupTemplate(html, variables));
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
    innerHTML: fillMarkup(getMarkup(el)),
    outerHTML: fillMarkup(getOuterMarkup(el)),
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

/** Returns the outermost widgets. Nested ones are found after the outer ones have rendered. */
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
