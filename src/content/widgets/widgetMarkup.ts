/** Writes the markup in which widgets are stored. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { Markup } from '~/foundation/app/markup';
import { parseInert, writeStored } from '~/ui/util/inertHtml';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { encodeArrows, sanitize } from '~/ui/util/ui/html';
import { getWidgetSettings, type OverlayMenuOrientation } from '../widgetSettings';
import type { WidgetConfig, WidgetValues } from './ContentWidget';

type Attributes = Record<string, string | number | boolean | null | undefined>;

/** The part of the name after the last dot. */
export const getShortType = (fullName: string) => fullName.slice(fullName.lastIndexOf('.') + 1);

const getIdentity = (fullName: string): Attributes => ({
  'data-widget-src': `internal://${fullName}`,
  'data-widget-type': getShortType(fullName),
});

/** An unedited title is kept as it was stored. */
function getStoredTitle({ widgetTitle = '', attributes }: WidgetValues): string {
  const stored = attributes?.['data-widget-title'];
  return stored && toPlainText(stored) === widgetTitle ? stored : toStoredText(widgetTitle);
}

/** Attributes that all widgets store. Undefined values remove attributes of the previous markup. */
export const getCommonWidgetAttributes = (fullName: string, values: WidgetValues = {}): Attributes => ({
  ...getIdentity(fullName),
  'data-widget-title': getStoredTitle(values),
  'data-widget-on-card': values.onCard,
  'data-widget-visible-onlyif-groups': values.groupVisibility,
  'data-widget-conf-device-visibility': values.deviceVisibility,
});

/** Creates the markup element of a widget. Attributes without a value are omitted. */
export const createWidgetElement = (fullName: string, attributes: Attributes, html?: Markup) =>
  domUtil.createEl('div', null, html, { ...getIdentity(fullName), ...attributes });

/** Writes the markup of an edited widget. Attributes that its class does not know are kept. */
export const writeWidgetMarkup = (
  fullName: string,
  values: WidgetValues,
  ownAttributes: Attributes,
  html?: string,
): string => {
  const attributes = {
    ...values.attributes,
    ...getCommonWidgetAttributes(fullName, values),
    ...ownAttributes,
  };
  const storable = Object.entries(attributes).map(([name, value]) => [
    name,
    typeof value === 'string' ? encodeArrows(value) : value,
  ]);
  // Created in an inert document, because the values may come from pasted markup and must not load or run anything.
  const element = parseInert('').appendChild(createWidgetElement(fullName, Object.fromEntries(storable)));
  writeStored(element, html ?? '');
  return element.outerHTML;
};

/** Renders the widget's menu in the editor. There is none for readers and on mobile devices. */
export const renderWidgetOverlayMenu = (
  widgetId: string,
  config: WidgetConfig,
  orientation?: OverlayMenuOrientation,
) =>
  config.isEditor && !App.isMobile
    ? getWidgetSettings()?.renderWidgetOverlayMenu(widgetId, config, orientation)
    : undefined;

/**
 * In the editor, widgets that load their content show a static copy of their markup below the menu. The copy has no
 * source attribute, so that it is not treated as another widget.
 */
export function renderEditorWidgetMarkup(
  fullName: string,
  widgetId: string,
  className: string,
  config: WidgetConfig,
): HTMLElement {
  const { outerHTML = '', design } = config;
  const widget = domUtil.createEl('div', className);
  const content = domUtil.createEl('div', null, sanitize(outerHTML), null, widget);
  const copy = content.firstElementChild;
  copy?.setAttribute('data-widget-src', '');
  copy?.setAttribute('data-widget-type', getShortType(fullName));
  const isEditable = design === '2' || FlagMgr.has(FeatureFlag.ENABLE_WIDGET_MIGRATION);
  if (!isEditable) copy?.setAttribute('contenteditable', 'false');
  const overlayMenu = isEditable && renderWidgetOverlayMenu(widgetId, config);
  if (overlayMenu) widget.append(overlayMenu);
  return widget;
}
