/** The button widget's dialog. */
import { toButtonHref } from '~/content/blocks/linkButton/linkButtonForm';
import { fromFieldText } from '~/content/toFieldText';
import type { WidgetDialog } from '../common/WidgetDialog';
import { ButtonConfigDialog, type ButtonConfigValues } from './ButtonConfigDialog';

/**
 * Hands the submitted label, link and colours to the widget's `getCode` through
 * `showWidgetDialog`, where they override the initial values; label and link are converted from
 * their form fields on the way.
 */
export const buttonWidgetDialog: WidgetDialog<ButtonConfigValues> = {
  Dialog: ButtonConfigDialog,
  // The alignment is stored in the wrapper's style.
  keepsWrapperContent: true,
  toWidgetValues: ({ label, targetType, targetUrl, bgColor, textColor }) => ({
    label: fromFieldText(label),
    href: toButtonHref(targetType, targetUrl),
    bgColor,
    textColor,
  }),
};
