/** Values of the portfolio's dialog. */
import type { ImageCrop } from '~/content/widgets/imageCrop';
import type { PortfolioPanel } from '~/content/widgets/portfolio/portfolioPanels';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import type { ListEntry } from '../fields/useListField';

/** `title` is plain text. */
export interface PortfolioPanelEntry extends ListEntry, PortfolioPanel {
  storedTitle?: string;
  cropInfo?: ImageCrop;
  isUploading?: true;
}

export interface PortfolioConfigValues extends WidgetSettingsValues {
  panels: PortfolioPanelEntry[];
}
