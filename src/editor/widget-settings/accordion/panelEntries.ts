/** Converts an accordion's panels for the dialog. Titles are stored as markup and edited as plain text. */

import { nanoid } from 'nanoid';
import type { AccordionPanel } from '~/content/blocks/accordion/accordionPanels';
import type { Markup } from '~/foundation/app/markup';
import { fromEditedText, toEditedText } from '../common/editedText';
import type { ListEntry } from '../fields/useListField';

export interface AccordionPanelEntry extends ListEntry, Omit<AccordionPanel, 'title'> {
  title?: string;
  /** Saved again with its formatting, as long as its text still equals `title`. */
  storedTitle?: Markup;
}

export const toPanelEntries = (panels: AccordionPanel[]): AccordionPanelEntry[] =>
  panels.map(({ title, content }) => ({
    id: nanoid(),
    title: toEditedText(title),
    storedTitle: title,
    content,
  }));

export const fromPanelEntries = (entries: AccordionPanelEntry[]): AccordionPanel[] =>
  entries.map(({ title, storedTitle, content }) => ({
    title: fromEditedText(title, storedTitle),
    content,
  }));
