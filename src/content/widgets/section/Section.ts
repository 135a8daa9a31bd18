/** The section widget: one to four columns of rich text. The widgets inside them are rendered in the next pass. */
import { nanoid } from 'nanoid';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { parseInert } from '~/ui/util/inertHtml';
import { loadImages } from '~/ui/util/ui/images/load';
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';
import { countColumns, fitToColumns, normalizeGridType } from './gridTypes';
import './section.css';

const NAME = 'trovane.content.widgets.Section';

export interface SectionValues extends WidgetValues {
  columnGridType?: string;
}

const readColumns = (row?: Element | null) => [...(row?.children ?? [])].map(column => column.innerHTML);

export class Section extends BaseWidget<SectionValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'section-wrapper';
  protected override readonly hasNestedEditables = true;

  protected _initUI() {
    const { innerHTML = '', isEditor } = this.config;
    const gridType = normalizeGridType(this.getSetting('grid-type'));
    const stored = readColumns(parseInert(innerHTML));
    // What the editor does not show would be lost at the next save.
    const contents = isEditor ? fitToColumns(stored, gridType) : stored;

    const element = domUtil.createEl('div', 'section-widget');
    const row = domUtil.createEl('div', 'ui-commons__section__wrapper', null, { 'data-grid-type': gridType });
    for (let index = 0; index < countColumns(gridType); index += 1) {
      const attributes = {
        'data-react-column-id': innerHTML ? nanoid() : null,
        contenteditable: isEditor || null,
      };
      domUtil.createEl('div', 'ui-commons__section__column', contents[index], attributes, row);
    }
    element.append(row);
    return this.appendOverlayMenu(element, 'horizontal');
  }

  afterRender() {
    if (this.widget) loadImages(this.widget, true);
  }

  protected override getOwnValues() {
    return { columnGridType: this.getSetting('grid-type') };
  }

  getCode(values: SectionValues, wrapperHTML = '') {
    const row = parseInert(wrapperHTML).querySelector('.section-widget')?.firstElementChild;
    const columns = fitToColumns(readColumns(row), values.columnGridType);
    return writeWidgetMarkup(
      NAME,
      values,
      { 'data-widget-conf-grid-type': values.columnGridType },
      columns.map(content => `<div>${content}</div>`).join('\n'),
    );
  }
}

zura.setModule(NAME, Section);
