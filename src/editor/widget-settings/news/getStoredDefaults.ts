/** Settings that the dialogs of the news stage and news feed store without offering a field. */
import type { WidgetDialogRequest } from '~/content/widgetSettings';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';

export const getStoredDefaults = ({ initialValues, isEdit }: WidgetDialogRequest) => ({
  design: isEdit && FlagMgr.has(FeatureFlag.ENABLE_WIDGET_MIGRATION) ? initialValues?.design : '2',
  hideIfEmpty: initialValues ? initialValues.hideIfEmpty : true,
});
