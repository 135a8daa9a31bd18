/** The quick links widget: a list of links, or coloured tiles, defined by an editor. */
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitizeLinkElAttributes } from '~/ui/util/ui/links';
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { renderEditorWidgetMarkup, writeWidgetMarkup } from '../widgetMarkup';
import { getListItems, parseLinks, type QuickLink, serializeLinks } from './quickLinkItems';
import './quickLinks.css';

/**
 * Renders stored links in one of two ways and writes them back as markup. Readers get the stored
 * HTML with adjusted anchors and colours on each tile, whereas the editor view keeps the items
 * unchanged and holds the colours as CSS variables. `_initUI` then adds the layout classes to
 * either view. For saving, `getCode` takes the links from the dialog or, failing that, from the
 * HTML of the wrapper.
 */
const NAME = 'trovane.content.widgets.QuickLinks';
const WIDGET_CLASS = 'quick-links-widget';

/** Layout by number of links; 4 for any other number. */
const tileLayouts: Partial<Record<number, number>> = { 1: 1, 2: 2, 3: 3, 5: 5, 6: 3, 7: 7, 9: 3 };

export interface QuickLinksValues extends WidgetValues {
  type?: 'list' | 'tiles';
  tileBgColor?: string;
  tileTextColor?: string;
  design?: string;
  /** These two are set only by the dialog. */
  links?: QuickLink[];
  secondaryColumnMode?: boolean;
}

const findStoredElement = (wrapperHTML = '') =>
  parseStored(wrapperHTML).querySelector('[data-widget-type="QuickLinks"]');

/** The number of letters in the longest word of all titles. */
const getLongestWord = (items: HTMLElement[]) => {
  // Titles are split at white space and hyphens: "Check-in desk" gives "Check", "in" and "desk",
  // so the result is 5. Items without a link add nothing.
  const words = items.flatMap(item => item.querySelector('a')?.textContent.split(/[\s-]+/) ?? []);
  // The 1 keeps the result usable without any words, when `Math.max` alone would return -Infinity.
  return Math.max(1, ...words.map(word => word.length));
};

export class QuickLinks extends BaseWidget<QuickLinksValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'quick-links-wrapper';

  protected _initUI() {
    const element = this.config.isEditor ? this.renderEditorView() : this.renderReaderView();
    const { type, design } = this.getOwnValues();
    // The view has to exist first, because the number of links is counted in the rendered element.
    element.classList.add(`type-${type}`, ...this.getLayoutClasses(getListItems(element).length));
    element.classList.toggle('design-2', design === '2');
    return element;
  }

  private renderReaderView() {
    const element = domUtil.createEl('div', WIDGET_CLASS, this.config.innerHTML);
    const { type, tileBgColor = '', tileTextColor = '' } = this.getOwnValues();
    const items = getListItems(element);
    // The value depends on all titles, so it is set once on the wrapper, and only for tiles.
    if (type === 'tiles') element.style.setProperty('--longest-word', String(getLongestWord(items)));
    for (const item of items) {
      // Only anchors directly inside the item are treated; deeper ones keep their attributes.
      for (const anchor of [...item.children].filter(child => child.matches('a'))) {
        anchor.setAttribute('target', '_blank');
        anchor.classList.add('clickable');
        sanitizeLinkElAttributes(anchor);
      }
      if (type !== 'tiles') continue;
      // A colour stored on the item itself wins over the one from the settings. Without either,
      // the empty string leaves the style unset.
      if (!item.style.backgroundColor) item.style.backgroundColor = tileBgColor;
      if (!item.style.color) item.style.color = tileTextColor;
    }
    return element;
  }

  /** The list is saved as it is, so the tile colours are set on the wrapper. */
  private renderEditorView() {
    const element = renderEditorWidgetMarkup(NAME, this.widgetId, WIDGET_CLASS, this.config);
    element.firstElementChild?.classList.add('quick-links-preview');
    const { tileBgColor = '', tileTextColor = '' } = this.getOwnValues();
    // An empty string removes the property, so an unset colour leaves no variable behind.
    element.style.setProperty('--tile-background', tileBgColor);
    element.style.setProperty('--tile-text', tileTextColor);
    return element;
  }

  private getLayoutClasses(count: number): string[] {
    // Lists return early: neither the number of links nor the secondary column mode affects them.
    if (this.getOwnValues().type === 'list')
      return [this.getSetting('direction') === 'horizontal' ? 'direction-horizontal' : 'direction-vertical'];
    const isSecondary =
      this.getSetting('secondary-column-mode') === 'true' &&
      !FlagMgr.has(FeatureFlag.QUICKLINKS_SECONDARY_COLUMN_MODE_FORBIDDEN);
    // Six links give `tile-layout-3 items-6`, and eight give `tile-layout-4 items-8` through the
    // fallback.
    const classes = [`tile-layout-${tileLayouts[count] ?? 4}`, `items-${count}`];
    return isSecondary ? [...classes, 'secondary-column-mode'] : classes;
  }

  protected override getOwnValues(): QuickLinksValues {
    // Any type other than "list" is read as tiles. Empty colours become `undefined`, the same as
    // missing ones.
    return {
      type: this.getSetting('type') === 'list' ? 'list' : 'tiles',
      tileBgColor: this.getSetting('tile-bg-color') || undefined,
      tileTextColor: this.getSetting('tile-text-color') || undefined,
      design: this.getSetting('design'),
    };
  }

  getCode(values: QuickLinksValues, wrapperHTML?: string) {
    const { type, secondaryColumnMode, onCard } = values;
    const stored = findStoredElement(wrapperHTML);
    // Links from the dialog come first, even if the list is empty. Otherwise the stored items are
    // parsed, but only if there is a `ul`; without one, `links` stays empty and the stored HTML is
    // used below.
    const links = values.links ?? (stored?.querySelector('ul') && parseLinks(stored));
    // `undefined` means that the dialog has not set the mode, in which case no attribute is added
    // for it here. An explicit `false` is written as "false".
    const attributes = {
      ...(secondaryColumnMode !== undefined && {
        'data-widget-conf-secondary-column-mode': String(secondaryColumnMode),
      }),
      ...values.attributes,
    };
    return writeWidgetMarkup(
      NAME,
      { ...values, attributes, onCard: type === 'list' ? (onCard ?? true) : onCard },
      {
        'data-widget-conf-design': values.design,
        'data-widget-conf-type': type,
        'data-widget-conf-tile-bg-color': values.tileBgColor,
        'data-widget-conf-tile-text-color': values.tileTextColor,
      },
      // Readers also see content that is not a list, so it is kept.
      links ? serializeLinks(links) : stored?.innerHTML || serializeLinks([]),
    );
  }

  protected override getDialogValues(values: QuickLinksValues, wrapperHTML?: string) {
    const stored = findStoredElement(wrapperHTML);
    // A widget that is not on the page yet has no stored element, so the dialog starts without
    // links. The colours become empty strings instead of `undefined`.
    return {
      links: stored ? parseLinks(stored) : [],
      bgColor: values.tileBgColor ?? '',
      textColor: values.tileTextColor ?? '',
    };
  }
}

zura.setModule(NAME, QuickLinks);
