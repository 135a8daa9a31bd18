/** The settings of an infobox: its type, heading and text. */
import type { InfoboxContent, InfoboxType } from '~/content/blocks/infobox/infoboxMarkup';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigTextareaField } from '../fields/ConfigTextareaField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { InfoboxTypeOption } from './InfoboxTypeOption';

/**
 * Defines the form for an infobox, which the block and the widget share. Each field is tied by its
 * `name` to the value of the same name, so both have to be renamed together. The form holds the
 * text as plain lines, and the block's and the widget's descriptions convert it with
 * `toParagraphs` on saving.
 */
export interface InfoboxConfigValues extends WidgetSettingsValues, Omit<InfoboxContent, 'text'> {
  /**
   * A new type also needs an option in the dialog below, an entry in `infoboxLooks` and a
   * translated label, whose key ends with the type.
   */
  type: InfoboxType;
  /** One line per paragraph. */
  text?: string;
}

/**
 * Only the type gets a default, so that one of the radio buttons is selected in a new infobox;
 * heading and text show placeholders instead.
 */
export const InfoboxConfigDialog = (props: ConfigDialogProps<InfoboxConfigValues>) => (
  <ConfigDialog {...props} title={we.i18n.get('widgets.config.infobox.heading')} defaults={{ type: 'info' }}>
    <ConfigSection title={we.i18n.get('widgets.config.infobox.settings-heading')}>
      <ConfigFormRow label={we.i18n.get('widgets.config.infobox.type.label')}>
        <InfoboxTypeOption name="type" value="info" />
        <InfoboxTypeOption name="type" value="warning" />
        <InfoboxTypeOption name="type" value="idea" />
      </ConfigFormRow>
      <ConfigFormRow label={we.i18n.get('widgets.config.infobox.title.label')}>
        <ConfigTextField name="title" placeholder={we.i18n.get('widgets.config.infobox.title.placeholder')} />
      </ConfigFormRow>
      <ConfigFormRow label={we.i18n.get('widgets.config.infobox.text.label')}>
        <ConfigTextareaField
          name="text"
          placeholder={we.i18n.get('widgets.config.infobox.text.placeholder')}
        />
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);
