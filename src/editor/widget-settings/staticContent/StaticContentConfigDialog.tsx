/** The settings of static content: the card's colour. The text is edited in place. */
import { string } from 'yup';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { OptionalColorField } from '../fields/OptionalColorField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';

/**
 * The dialog's field, its validation schema and toWidgetValues all refer to the colour by this
 * name, so it has to be changed in all of them together.
 */
export interface StaticContentConfigValues extends WidgetSettingsValues {
  /**
   * Optional, as the widget can do without a colour of its own.
   */
  color?: string;
}

/**
 * The keys are the English texts used in the code, and the values are the keys of the
 * translations. The hint is listed twice: its visible version contains the placeholder <0/>,
 * whereas the accessible label is an attribute and needs plain text.
 */
const staticContentConfigMessages = {
  ...commonConfigMessages,
  'Static content widget': 'widgets.config.static-content.heading',
  Background: 'widgets.config.link-tiles.colors.value.background',
  Color: 'widgets.config.static-content.color.label',
  'The background color is only displayed <0/>if the card style is enabled for this widget':
    'widgets.config.static-content.color.tooltip',
  'Hint: The background color is only displayed if the card style is enabled for this widget':
    'widgets.config.static-content.color.aria-label',
} as const;
const t = createTranslator(staticContentConfigMessages);

/**
 * The schema only requires a text if there is a value, so the dialog can be saved without a
 * colour.
 */
export const StaticContentConfigDialog = (props: ConfigDialogProps<StaticContentConfigValues>) => (
  <ConfigDialog {...props} title={t('Static content widget')} createSchema={() => ({ color: string() })}>
    <ConfigSection title={t('Background')}>
      <ConfigFormRow
        label={t('Color')}
        hint={{
          content: t(
            'The background color is only displayed <0/>if the card style is enabled for this widget',
          ),
          ariaLabel: t(
            'Hint: The background color is only displayed if the card style is enabled for this widget',
          ),
        }}
      >
        <OptionalColorField name="color" startValue="#ffffff" />
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);
