/** The plugin widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { PluginConfigDialog, type PluginConfigValues } from './PluginConfigDialog';
import { loadPluginSelection } from './pluginOptions';

export const pluginWidgetDialog: WidgetDialog<PluginConfigValues> = {
  Dialog: PluginConfigDialog,
  prepareValues: ({ initialValues }) =>
    loadPluginSelection(initialValues?.installationId as string | undefined),
  toWidgetValues: ({ installationId, height, heightMobile, enableInteraction, enableScrolling }) => ({
    installationId: installationId.value,
    height,
    heightMobile,
    disableInteraction: !enableInteraction,
    disableScrolling: !enableScrolling,
  }),
};
