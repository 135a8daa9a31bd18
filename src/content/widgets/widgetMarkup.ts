/** Writes the markup in which widgets are stored. */
import { domUtil } from '../../foundation/app/domUtil';
import { sanitize } from '../../ui/util/ui/html';
import type { WidgetValues } from './ContentWidget';

type Attributes = Record<string, string | boolean | null | undefined>;

/** The text after the name's last dot. */
const getShortType = (fullName: string) => fullName.slice(fullName.lastIndexOf('.') + 1);

const getIdentity = (fullName: string): Attributes => ({
  'data-widget-src': `internal://${fullName}`,
  'data-widget-type': getShortType(fullName),
});

/** What all widgets store alike. Absent values take the place of those that an older markup had. */
export const getCommonWidgetAttributes = (fullName: string, values: WidgetValues = {}): Attributes => ({
  ...getIdentity(fullName),
  'data-widget-title': sanitize(values.widgetTitle, 'flat'),
  'data-widget-on-card': values.onCard,
  'data-widget-visible-onlyif-groups': values.groupVisibility,
  'data-widget-conf-device-visibility': values.deviceVisibility,
});

/** A widget of a given kind; attributes without a value are left out. */
export const createWidgetElement = (fullName: string, attributes: Attributes, html?: string) =>
  domUtil.createEl('div', null, html, { ...getIdentity(fullName), ...attributes });

/** The markup of an edited widget: what its class does not know stays as it was. */
export const writeWidgetMarkup = (
  fullName: string,
  values: WidgetValues,
  ownAttributes: Attributes,
  html?: string,
): string =>
  createWidgetElement(
    fullName,
    { ...values.attributes, ...getCommonWidgetAttributes(fullName, values), ...ownAttributes },
    html,
  ).outerHTML;
