/** The accordion widget's dialog. */
import type { AccordionPanel } from '~/content/blocks/accordion/accordionPanels';
import type { WidgetDialog } from '../common/WidgetDialog';
import { AccordionConfigDialog, type AccordionConfigValues } from './AccordionConfigDialog';
import { fromPanelEntries, toPanelEntries } from './panelEntries';

/**
 * Converts the widget's stored panels to list entries for the form and back, using the same dialog
 * and converters as the accordion block. Without initial values, it supplies no panels of its own.
 */
export const accordionWidgetDialog: WidgetDialog<AccordionConfigValues> = {
  Dialog: AccordionConfigDialog,
  prepareValues: ({ initialValues }) =>
    initialValues ? { panels: toPanelEntries(initialValues.panels as AccordionPanel[]) } : {},
  toWidgetValues: ({ panels }) => ({ panels: fromPanelEntries(panels) }),
};
