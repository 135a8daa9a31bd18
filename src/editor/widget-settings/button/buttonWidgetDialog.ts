/** The button widget's dialog. */
import { toLinkHref } from '~/foundation/state/links/linkTarget';
import type { WidgetDialog } from '../common/WidgetDialog';
import { ButtonConfigDialog, type ButtonConfigValues } from './ButtonConfigDialog';

export const buttonWidgetDialog: WidgetDialog<ButtonConfigValues> = {
  Dialog: ButtonConfigDialog,
  // The wrapper's style holds the alignment.
  keepsWrapperContent: true,
  toWidgetValues: ({ label, targetType, targetUrl, bgColor, textColor }) => ({
    label,
    href: toLinkHref(targetType, targetUrl.trim()),
    bgColor,
    textColor,
  }),
};
