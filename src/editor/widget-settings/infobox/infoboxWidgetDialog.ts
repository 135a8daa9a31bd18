/** The infobox widget's dialog. */
import { toParagraphs } from '~/content/blocks/infobox/infoboxForm';
import type { WidgetDialog } from '../common/WidgetDialog';
import { InfoboxConfigDialog, type InfoboxConfigValues } from './InfoboxConfigDialog';

/**
 * Uses the infobox dialog for the widget and converts the text from lines to paragraphs on saving.
 */
export const infoboxWidgetDialog: WidgetDialog<InfoboxConfigValues> = {
  Dialog: InfoboxConfigDialog,
  // The line break separates the paragraphs in the stored text.
  toWidgetValues: ({ type, title, text }) => ({ type, title, text: toParagraphs(text, '\n') }),
};
