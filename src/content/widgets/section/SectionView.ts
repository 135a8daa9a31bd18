/** Renders the row of a section with empty columns according to its grid type. */
import { domUtil } from '~/foundation/app/domUtil';
import { countColumns, normalizeGridType } from './gridTypes';
import './section.css';

export function SectionView(columnGridType: string | undefined, isEditor = false): HTMLElement {
  const gridType = normalizeGridType(columnGridType);
  const row = domUtil.createEl('div', 'ui-commons__section__wrapper', null, { 'data-grid-type': gridType });
  for (let index = 0; index < countColumns(gridType); index += 1)
    domUtil.createEl('div', 'ui-commons__section__column', null, { contenteditable: isEditor || null }, row);
  return row;
}
