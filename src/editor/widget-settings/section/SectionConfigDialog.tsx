/** The settings of a section, which has only the common ones. Its columns are selected in the sections bar. */
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetDialog } from '../common/WidgetDialog';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';

const sectionConfigMessages = {
  ...commonConfigMessages,
  'Section settings': 'widgets.config.section.heading',
  'Section title': 'widgets.config.section.section-title',
} as const;
const t = createTranslator(sectionConfigMessages);

export const SectionConfigDialog = (props: ConfigDialogProps<WidgetSettingsValues>) => (
  <ConfigDialog {...props} title={t('Section settings')} titleLabel={t('Section title')} />
);

export const sectionWidgetDialog: WidgetDialog<WidgetSettingsValues> = {
  Dialog: SectionConfigDialog,
  keepsWrapperContent: true,
  toWidgetValues: () => ({}),
};
