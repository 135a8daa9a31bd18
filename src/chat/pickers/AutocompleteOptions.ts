/** The options of a suggestion list. */
import type { TextKey } from '~/foundation/state/i18n/TextKey';

export type AutocompleteItem = string | { id: string };

export interface AutocompleteOptions<Item> {
  data?: Item[];
  /** Always shown at the top of the list. */
  fixedItems?: Item[];
  dataValue?(item: Item): string | { text: string; description: string };
  /** Appends the item's row to the parent. The markup is its text with the matches in bold, or empty. */
  renderer?(item: Item, markup: string, parent: ParentNode): HTMLElement;
  /** The name of the items in the two messages below. */
  noResultsItems?: string;
  noResultsFound?: string;
  noResultsAvailable?: string;
  onSelect?(item: Item): void;
  /** Replaces the list's own refresh on focus and input. */
  onInput?(force: boolean, event: Event): unknown;
  /** The text key of the row that creates an item. */
  createString?: TextKey;
  noResultsCreateItem?: boolean;
  /** Returns true if the item was created. */
  onCreate?(text: string): unknown;
  skipMatching?: boolean;
  renderResults?: boolean;
  onEscape?(event: KeyboardEvent): void;
  renderSelectedItemsInOptionsList?: boolean;
  addedItemsByID?: Record<string, Item>;
}
