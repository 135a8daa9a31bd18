/** Base class of widgets whose view is a content block. The widget's wrapper renders title, card and visibility. */
import { domUtil } from '~/foundation/app/domUtil';
import { BaseWidget } from './BaseWidget';
import type { WidgetValues } from './ContentWidget';

export abstract class BlockWidget<Values extends WidgetValues = WidgetValues> extends BaseWidget<Values> {
  /** For example "infobox-widget". */
  protected abstract readonly widgetClass: string;

  /** Returns the block element in its stored form. */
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
