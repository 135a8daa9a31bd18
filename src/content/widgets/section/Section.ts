/** The section widget: one to four columns of rich text. Widgets inside the columns are rendered in the next pass. */

import { nanoid } from 'nanoid';
import { domUtil } from '~/foundation/app/domUtil';
import { getMarkup, setMarkup } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { parseInert, parseStored } from '~/ui/util/inertHtml';
import { loadImages } from '~/ui/util/ui/images/load';
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';
import { fitToColumns } from './gridTypes';
import { SectionView } from './SectionView';

const NAME = 'trovane.content.widgets.Section';

export interface SectionValues extends WidgetValues {
  columnGridType?: string;
}

/**
 * Without a row the result is an empty list, which fitToColumns then fills up with empty columns.
 */
const readColumns = (row?: Element | null) => [...(row?.children ?? [])].map(getMarkup);

export class Section extends BaseWidget<SectionValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'section-wrapper';
  protected override readonly hasNestedEditables = true;

  protected _initUI() {
    const { innerHTML = '', isEditor } = this.config;
    const gridType = this.getSetting('grid-type');
    const stored = readColumns(parseInert(innerHTML));
    // The editor saves only what it shows, so surplus contents must be included.
    const contents = isEditor ? fitToColumns(stored, gridType) : stored;

    const element = domUtil.createEl('div', 'section-widget');
    const row = SectionView(gridType, isEditor);
    // Without stored content the columns stay empty and get no id.
    if (innerHTML)
      for (const [index, column] of [...row.children].entries()) {
        // There can be fewer contents than columns: "33-33-33" with one stored column leaves the
        // second and third empty.
        setMarkup(column, contents[index] ?? '');
        // The id is new for each rendering and does not reach the stored markup, because getCode
        // reads just the contents of the columns.
        column.setAttribute('data-react-column-id', nanoid());
      }
    // The row has to be the first child, before the menu, because getCode finds it by that
    // position.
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
    // The first match in document order is the outer section, so sections nested in its columns
    // stay part of the column contents.
    const row = parseStored(wrapperHTML).querySelector('.section-widget')?.firstElementChild;
    // The grid type may be newer than the rendered row. With columns A, B and C and the type
    // "50-50", the result is A and BC, so no content is lost.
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
