/** The accordion widget: an accordion block inside a widget's frame. */
import { nanoid } from 'nanoid';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { parseStored } from '~/ui/util/inertHtml';
import { loadImages } from '~/ui/util/ui/images/load';
import {
  type AccordionPanel,
  accordionBlockName,
  parseAccordionPanels,
  serializeAccordionPanels,
} from '../../blocks/accordion/accordionPanels';
import { BlockWidget } from '../BlockWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';

/**
 * Builds an accordion block from the widget's stored inner markup and two settings, and writes the
 * same data back as widget markup. The panels live in the markup, not in the settings:
 * `readPanels` parses them from the wrapper for both the settings dialog and `getCode`, unless the
 * dialog has supplied its own list.
 */
const NAME = 'trovane.content.widgets.Accordion';

export interface AccordionValues extends WidgetValues {
  autoCollapse?: boolean;
  expandFirstByDefault?: boolean;
  /** Set by the settings dialog. Otherwise the panels are read from the wrapper, where they are edited. */
  panels?: AccordionPanel[];
}

/**
 * Markup without an accordion block gives an empty list, so callers need no check of their own.
 */
function readPanels(wrapperHTML = ''): AccordionPanel[] {
  const block = parseStored(wrapperHTML).querySelector(accordionBlockName);
  return block ? parseAccordionPanels(block) : [];
}

export class Accordion extends BlockWidget<AccordionValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'accordion-wrapper';
  protected readonly widgetClass = 'accordion-widget';
  protected override readonly hasNestedEditables = true;

  protected createBlock() {
    return domUtil.createEl(accordionBlockName, null, this.config.innerHTML, {
      'expand-first-by-default': this.getSetting('expand-first-by-default'),
      'auto-collapse': this.getSetting('auto-collapse'),
    });
  }

  afterRender() {
    if (this.widget) loadImages(this.widget, true);
  }

  protected override getOwnValues() {
    // Settings are compared as text: only 'true' switches an option on, while 'false' or a missing
    // setting gives false.
    return {
      autoCollapse: this.getSetting('auto-collapse') === 'true',
      expandFirstByDefault: this.getSetting('expand-first-by-default') === 'true',
    };
  }

  getCode(values: AccordionValues, wrapperHTML?: string) {
    // Only missing panels fall back to the wrapper. An empty list counts as given, so removing all
    // panels in the dialog does not bring the old ones back.
    return writeWidgetMarkup(
      NAME,
      values,
      {},
      serializeAccordionPanels(values.panels ?? readPanels(wrapperHTML)),
    );
  }

  protected override getDialogValues(_: AccordionValues, wrapperHTML?: string) {
    // The new id comes after the spread, so it replaces an id the panel may already have. Ids
    // therefore differ on each call and cannot identify a panel across two openings.
    return { panels: readPanels(wrapperHTML).map(panel => ({ ...panel, id: nanoid() })) };
  }
}

zura.setModule(NAME, Accordion);
