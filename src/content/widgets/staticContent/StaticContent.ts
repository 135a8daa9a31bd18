/** The static content widget: free rich text inside a widget's frame, edited in place. */
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import { classNames } from '~/ui/util/classNames';
import { parseStored } from '~/ui/util/inertHtml';
import { loadImages } from '~/ui/util/ui/images/load';
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';
import './staticContent.css';

const NAME = 'trovane.content.widgets.StaticContent';
const WIDGET_CLASS = 'static-content-widget';

export interface StaticContentValues extends WidgetValues {
  color?: string;
  design?: string;
}

const isMigrating = () => FlagMgr.has(FeatureFlag.ENABLE_WIDGET_MIGRATION);
/**
 * During migration every widget is shown in the current design, whatever design is stored.
 */
const usesCurrentDesign = (design?: string) => design === '2' || isMigrating();

export class StaticContent extends BaseWidget<StaticContentValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'static-content-wrapper';
  protected override readonly hasNestedEditables = true;

  protected _initUI() {
    const { innerHTML, isEditor, onCard } = this.config;
    const { color, design } = this.getOwnValues();
    // Null leaves the attribute out for readers, whereas false would be written as a value.
    const attributes = { contenteditable: isEditor || null };
    // In the older design the widget element itself holds the text and is editable. It is returned
    // without an overlay menu.
    if (!usesCurrentDesign(design))
      return domUtil.createEl(
        'div',
        classNames(WIDGET_CLASS, isEditor && 'mceEditable'),
        innerHTML,
        attributes,
      );

    const element = domUtil.createEl('div', `${WIDGET_CLASS} design-2`);
    // Assigning the single style property lets the browser drop anything that is not one valid
    // colour: "red; position: fixed" leaves the style empty.
    if (color && onCard) element.style.backgroundColor = color;
    // The text gets its own wrapper, so that the menu added next to it is neither editable nor
    // saved. The wrapper must stay the first child, because getCode reads it by position.
    domUtil.createEl('div', 'ui-commons__static_content__content_wrapper', innerHTML, attributes, element);
    return this.appendOverlayMenu(element);
  }

  afterRender() {
    if (this.widget) loadImages(this.widget, true);
  }

  protected override getOwnValues() {
    return { color: this.getSetting('background-color'), design: this.getSetting('design') };
  }

  getCode(values: StaticContentValues, wrapperHTML = '') {
    // If the markup contains no such element, the content is undefined and the widget is stored
    // empty.
    const element = parseStored(wrapperHTML).querySelector(`.${WIDGET_CLASS}`);
    // Check the element, because the values may already contain the next design.
    const content = element?.matches('.design-2') ? element.firstElementChild : element;
    // Own attributes override the stored ones, even when undefined. During migration the design is
    // therefore left out of them, so a stored "2" stays and an older widget does not gain a
    // design. Outside migration an undefined design removes the attribute.
    return writeWidgetMarkup(
      NAME,
      values,
      {
        'data-widget-conf-background-color': values.color,
        ...(!isMigrating() && { 'data-widget-conf-design': values.design }),
      },
      content?.innerHTML,
    );
  }
}

zura.setModule(NAME, StaticContent);
