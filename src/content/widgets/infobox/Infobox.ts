/** The infobox widget: an infobox block inside a widget's frame. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { parseStored } from '~/ui/util/inertHtml';
import { getInfoboxInitialValues } from '../../blocks/infobox/infoboxForm';
import {
  buildInfoboxMarkup,
  type InfoboxContent,
  infoboxBlockName,
  normalizeInfoboxType,
  serializeInfobox,
} from '../../blocks/infobox/infoboxMarkup';
import { BlockWidget } from '../BlockWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';

const NAME = 'trovane.content.widgets.Infobox';

export interface InfoboxValues extends WidgetValues, InfoboxContent {
  type?: string;
}

export class Infobox extends BlockWidget<InfoboxValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'infobox-wrapper';
  protected readonly widgetClass = 'infobox-widget';

  /**
   * An empty type setting becomes undefined, so no empty string is handed on as the type.
   */
  protected createBlock() {
    const type = this.getSetting('type') || undefined;
    return domUtil.createEl(infoboxBlockName, null, this.config.innerHTML, { type });
  }

  /**
   * Only the type is a setting of the widget itself. Title and text live in the inner markup, from
   * which `getDialogValues` reads them.
   */
  protected override getOwnValues() {
    return { type: this.getSetting('type') };
  }

  /**
   * If wrapper markup is given, the block is rebuilt from it and the title and text in `values`
   * are not used; otherwise the block is written from `values`. Only a missing `onCard` turns into
   * true, so an explicit false is kept.
   */
  getCode(values: InfoboxValues, wrapperHTML?: string) {
    return writeWidgetMarkup(
      NAME,
      { ...values, onCard: values.onCard ?? true },
      { 'data-widget-conf-type': values.type },
      wrapperHTML ? buildInfoboxMarkup(parseStored(wrapperHTML)) : serializeInfobox(values),
    );
  }

  /**
   * Markup without a block adds nothing to the result, which then holds just the type. The type
   * comes last so that the widget's setting wins over one read from the block.
   */
  protected override getDialogValues({ type }: InfoboxValues, wrapperHTML = '') {
    const block = parseStored(wrapperHTML).querySelector(infoboxBlockName);
    return { ...(block && getInfoboxInitialValues(block)), type: normalizeInfoboxType(type) };
  }
}

zura.setModule(NAME, Infobox);
