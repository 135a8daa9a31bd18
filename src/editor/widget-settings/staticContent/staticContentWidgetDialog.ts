/** The static content widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { StaticContentConfigDialog, type StaticContentConfigValues } from './StaticContentConfigDialog';

export const staticContentWidgetDialog: WidgetDialog<StaticContentConfigValues> = {
  Dialog: StaticContentConfigDialog,
  keepsWrapperContent: true,
  // An empty colour is passed on as undefined. Only a new widget gets `onCard`, so editing does
  // not reset that setting.
  toWidgetValues: ({ color }, { isEdit }) => ({
    design: '2',
    color: color || undefined,
    ...(!isEdit && { onCard: true }),
  }),
};
