/** The page properties from which the menus find the selected entry. */
import type { StackEntry } from '~/foundation/app/navigationGlobals';

export interface ShownPage extends StackEntry {
  installationID?: string;
  channelID?: string;
}

/** Overlays do not change the selection: it stays with the page below. */
export const isSelectable = (page?: ShownPage | null): page is ShownPage =>
  !!page?.widget && !page.widget.classList.contains('overlay');
