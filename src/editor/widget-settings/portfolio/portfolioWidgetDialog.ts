/** The portfolio widget's dialog. */
import { fromEditedText, toEditedText } from '../common/editedText';
import { toFullLink } from '../common/toFullLink';
import type { WidgetDialog } from '../common/WidgetDialog';
import { PortfolioConfigDialog } from './PortfolioConfigDialog';
import type { PortfolioConfigValues, PortfolioPanelEntry } from './PortfolioConfigValues';

export const portfolioWidgetDialog: WidgetDialog<PortfolioConfigValues> = {
  Dialog: PortfolioConfigDialog,
  keepsWrapperContent: true,
  prepareValues: ({ initialValues }) => ({
    panels: (initialValues?.panels as PortfolioPanelEntry[] | undefined)?.map(panel => ({
      ...panel,
      title: toEditedText(panel.title),
      storedTitle: panel.title,
    })),
  }),
  toWidgetValues: ({ panels }) => ({
    panels: panels.map(panel => ({
      ...panel,
      title: fromEditedText(panel.title, panel.storedTitle),
      url: toFullLink(panel.url),
    })),
  }),
};
