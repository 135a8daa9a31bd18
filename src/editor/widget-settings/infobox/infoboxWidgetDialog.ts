/** The infobox widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { InfoboxConfigDialog, type InfoboxConfigValues, toParagraphs } from './InfoboxConfigDialog';

export const infoboxWidgetDialog: WidgetDialog<InfoboxConfigValues> = {
  Dialog: InfoboxConfigDialog,
  toWidgetValues: ({ type, title, text }) => ({ type, title, text: toParagraphs(text, '\n') }),
};
