/** Small elements used by several sections of the group settings. */
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '~/ui/util/elements';

export function createSection(className: string, heading?: string): HTMLElement {
  const section = domUtil.createEl('div', `ma-list ${className}`);
  // An empty heading counts as missing, so no empty h2 is created.
  if (heading) section.append(createTextEl('h2', '', heading));
  return section;
}

export function createButtonRow(className: string, text: string, action: () => void): HTMLElement {
  const row = createTextEl('div', `${className} clickable`, text, { role: 'button', tabindex: 0 });
  row.addEventListener('click', action);
  return row;
}

/**
 * A single row gets both classes, and an empty array is returned unchanged. Classes from an
 * earlier call are not removed, so pass newly created rows.
 */
export function markEnds(rows: HTMLElement[]): HTMLElement[] {
  rows[0]?.classList.add('first');
  rows.at(-1)?.classList.add('last');
  return rows;
}
