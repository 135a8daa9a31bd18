/** What a page tells the menus about the entry it belongs to. */
import type { StackEntry } from '~/foundation/app/navigationGlobals';

export interface ShownPage extends StackEntry {
  installationID?: string;
  channelID?: string;
}

/** The selection stays with the page below an overlay. */
export const isSelectable = (page?: ShownPage | null): page is ShownPage =>
  !!page?.widget && !page.widget.classList.contains('overlay');
