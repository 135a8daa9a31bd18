/**
 * The menu above a widget in the editor: edit, card and delete, and badges for restricted visibility. It is static
 * markup; the editor's widget plugin handles clicks and keys.
 */

import { ContentBlockVisibility } from '~/content/blocks/ContentBlockVisibility';
import type { OverlayMenuOrientation } from '~/content/widgetSettings';
import type { VisibilityRules, WidgetConfig } from '~/content/widgets/ContentWidget';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';

/**
 * Builds the menu as a detached element, which the caller has to insert. `renderWidgetOverlayMenu`
 * always adds a group of buttons, and a second group of indicators only if the widget's visibility
 * is restricted by device or by user groups. The buttons carry the widget id and the operation as
 * data attributes, so whoever handles the events needs no listener on each button. All class names
 * derive from one prefix.
 */
const CLASS = 'ui-commons__widget-overlay-menu';

/** Negative if groups are excluded. */
export function groupVisibilityCount({ onlyif, unless }: VisibilityRules = {}): number {
  // The minus binds tighter than `||`: the number of included groups wins if it isn't 0, otherwise
  // the excluded ones are counted below zero. Two ids in `onlyif` and one in `unless` give 2; only
  // the one in `unless` gives -1; no ids give 0.
  const { parseIDs } = ContentBlockVisibility;
  return parseIDs(onlyif).length || 0 - parseIDs(unless).length;
}

/** The icon is set with CSS: as text it would be part of the widget's content. */
const createItem = (kind: 'button' | 'indicator', icon: string, attributes: Record<string, string> = {}) =>
  domUtil.createEl('div', `${CLASS}__${kind}`, null, { 'data-icon': icon, ...attributes });

/**
 * The kind becomes part of the class name, so it has to match the style sheet.
 */
function createGroup(kind: 'actions' | 'indicators', items: HTMLElement[]) {
  const group = domUtil.createEl('div', `${CLASS}__${kind}`);
  group.append(...items);
  return group;
}

/**
 * With a tabindex of -1 the buttons can get focus from a script but are not reached with the Tab
 * key. Icons have no text, hence both the title and the label for screen readers.
 */
function createButtons(widgetId: string, onCard: boolean) {
  const createButton = (operation: string, icon: string, label: string) =>
    createItem('button', icon, {
      role: 'button',
      tabindex: '-1',
      title: label,
      'aria-label': label,
      'data-target-widget-id': widgetId,
      'data-operation-type': operation,
    });
  const card = createButton(
    'toggle-card',
    '',
    we.i18n.get('content-blocks.context-menu.actions.toggle-card'),
  );
  // Set as a string in both states: "false" marks an unpressed toggle button, while a missing
  // attribute would make it an ordinary button.
  card.setAttribute('aria-pressed', String(onCard));
  return [
    createButton('edit', IconChar.settings2, we.i18n.get('content-blocks.context-menu.actions.edit')),
    card,
    createButton('delete', IconChar.trash, we.i18n.get('content-blocks.context-menu.actions.delete')),
  ];
}

/**
 * The setting names the device on which the widget is shown, the indicator the one on which it is
 * hidden: 'desktop' yields the mobile indicator, 'none' yields both. Other values, including
 * undefined, yield none.
 */
function createIndicators(deviceVisibility: unknown, groups: number) {
  const indicators: HTMLElement[] = [];
  if (deviceVisibility === 'none' || deviceVisibility === 'desktop')
    indicators.push(createItem('indicator', IconChar.mobile, { 'data-hidden-on': 'mobile' }));
  if (deviceVisibility === 'none' || deviceVisibility === 'mobile')
    indicators.push(createItem('indicator', IconChar.desktop, { 'data-hidden-on': 'desktop' }));
  // Zero means no restriction by group, so there is no badge.
  if (groups) {
    const indicator = createItem('indicator', IconChar.group);
    // Limits the text to two characters: 12 becomes "9+", 9 stays "9", and -12 becomes "-9".
    createTextEl('div', `${CLASS}__badge`, groups > 9 ? '9+' : String(Math.max(groups, -9)), null, indicator);
    indicators.push(indicator);
  }
  return indicators;
}

export function renderWidgetOverlayMenu(
  widgetId: string,
  config: WidgetConfig,
  orientation: OverlayMenuOrientation = 'vertical',
): HTMLElement {
  const menu = domUtil.createEl(
    'div',
    classNames(CLASS, `${CLASS}--${orientation}`, config.hasTitle && `${CLASS}--below-title`),
  );
  const actions = menu.appendChild(createGroup('actions', createButtons(widgetId, !!config.onCard)));
  actions.setAttribute('role', 'toolbar');
  const indicators = createIndicators(
    config['device-visibility'],
    groupVisibilityCount(config.visibility?.groups),
  );
  // An empty group would otherwise be left in the menu of each unrestricted widget.
  if (indicators.length) menu.append(createGroup('indicators', indicators));
  return menu;
}
