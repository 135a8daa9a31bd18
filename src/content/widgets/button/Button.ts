/** The button widget: a link button block inside a widget's frame, aligned by the frame's style. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { splitLinkTarget } from '~/foundation/state/links/linkTarget';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import { linkButtonBlockName } from '../../blocks/linkButton/LinkButtonBlockUtil';
import { toFieldText } from '../../toFieldText';
import { BlockWidget } from '../BlockWidget';
import type { WidgetOptions, WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';

/**
 * Turns stored markup and settings into a link button block, and dialog values back into markup.
 * The label is the widget's inner markup and passes through `sanitize` in both directions, while
 * link and colours are settings. The style belongs to neither group: it is taken from the existing
 * wrapper when saving and put on the wrapper again when rendering.
 */
const NAME = 'trovane.content.widgets.Button';

export interface ButtonValues extends WidgetValues {
  /** Markup. */
  label?: string;
  href?: string;
  bgColor?: string;
  textColor?: string;
}

export class Button extends BlockWidget<ButtonValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'button-wrapper';
  protected readonly widgetClass = 'button-widget';

  protected createBlock() {
    const { label, href, bgColor, textColor } = this.getOwnValues();
    // An empty setting is passed on as undefined, so '' and a missing value are treated alike.
    return domUtil.createEl(linkButtonBlockName, null, sanitize(label), {
      link: href || undefined,
      'background-color': bgColor || undefined,
      'text-color': textColor || undefined,
    });
  }

  override getWrapperAttributes(options: WidgetOptions) {
    // The style comes after the spread and so replaces one from the base class, even if the
    // configuration has none.
    return { ...super.getWrapperAttributes(options), style: this.config.attributes?.style };
  }

  protected override getOwnValues() {
    return {
      label: this.config.innerHTML,
      href: this.getSetting('href'),
      bgColor: this.getSetting('bg-color'),
      textColor: this.getSetting('text-color'),
    };
  }

  getCode(values: ButtonValues, wrapperHTML = '') {
    // The names after 'data-widget-conf-' have to match those `getOwnValues` reads. The style is
    // not among the dialog's values, so without the lookup in the old wrapper each save would drop
    // the alignment. The selector must stay equal to `wrapperClass`.
    const attributes = {
      'data-widget-conf-href': values.href,
      'data-widget-conf-bg-color': values.bgColor,
      'data-widget-conf-text-color': values.textColor,
      style: parseStored(wrapperHTML).querySelector('.button-wrapper')?.getAttribute('style') || undefined,
    };
    return writeWidgetMarkup(NAME, values, attributes, sanitize(values.label));
  }

  protected override getDialogValues({ href = '', label }: ButtonValues) {
    // The dialog edits plain parts: the stored link is split up, and the label's markup becomes
    // field text. A missing link is split as ''.
    return { ...splitLinkTarget(href), label: toFieldText(label) };
  }
}

zura.setModule(NAME, Button);
