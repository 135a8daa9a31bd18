/** The news stage widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { getStoredDefaults } from '../news/getStoredDefaults';
import { toStoredSource } from '../news/NewsSourceField';
import { NewsStageConfigDialog, type NewsStageConfigValues } from './NewsStageConfigDialog';

/**
 * Connects the news stage form with the stored widget. The form values are spread over the stored
 * defaults, so they win wherever both have an entry.
 */
export const newsStageWidgetDialog: WidgetDialog<NewsStageConfigValues> = {
  Dialog: NewsStageConfigDialog,
  // Only `postCount` changes its name, to `limit`. Switched-off toggles are passed on as false,
  // and settings whose rows are hidden by a flag are passed on as well.
  toWidgetValues: (values, request) => ({
    ...getStoredDefaults(request),
    ...toStoredSource(values),
    limit: values.postCount,
    layout: values.layout,
    effect: values.effect,
    showArrows: values.showArrows,
    showDots: values.showDots,
    showChannelNames: values.showChannelNames,
    showKicker: values.showKicker,
    showTeaser: values.showTeaser,
    showSocialActions: values.showSocialActions,
    autoplay: values.autoplay,
  }),
};
