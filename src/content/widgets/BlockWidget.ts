/** A widget whose view is a content block; the widget's wrapper takes care of title, card and visibility. */
import { domUtil } from '~/foundation/app/domUtil';
import { BaseWidget } from './BaseWidget';
import type { WidgetValues } from './ContentWidget';

export abstract class BlockWidget<Values extends WidgetValues = WidgetValues> extends BaseWidget<Values> {
  /** Such as "infobox-widget". */
  protected abstract readonly widgetClass: string;

  /** The block element in its stored form. */
  protected abstract createBlock(): HTMLElement;

  protected _initUI(): HTMLElement {
    const block = this.createBlock();
    if (!this.config.isEditor) {
      block.classList.add(this.widgetClass);
      return block;
    }
    const element = domUtil.createEl('div', this.widgetClass);
    element.append(block);
    return this.appendOverlayMenu(element);
  }
}
