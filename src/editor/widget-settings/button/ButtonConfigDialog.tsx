/** The settings of a button: its label, its target and its colours. */
import { styled } from 'styled-components';
import { string } from 'yup';
import type { LinkTargetType } from '~/foundation/state/links/linkTarget';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { BrandingColorField } from '../fields/BrandingColorField';
import { ConfigSelectField } from '../fields/ConfigSelectField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { useFormValues } from '../form/useField';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { FieldColumns } from '../layout/frame';

/**
 * Renders the form of a button and supplies the rules for its values. The target consists of a
 * type and a text: TargetFields reads the current type from the form and adapts the text field to
 * it. A new button starts as a link; its label and target are required, its colours are not.
 */
export interface ButtonConfigValues extends WidgetSettingsValues {
  /** Can contain formatting. */
  label: string;
  targetType: LinkTargetType;
  /** Without "mailto:" or "tel:". */
  targetUrl: string;
  /** Undefined colours use the branch's branding. */
  bgColor?: string;
  textColor?: string;
}

/**
 * The keys are the texts passed to t, the values are the translation keys.
 */
const buttonConfigMessages = {
  ...commonConfigMessages,
  'Button widget': 'widgets.config.button.heading',
  Button: 'widgets.config.button.settings-heading',
  Label: 'widgets.config.button.label.label',
  'New button': 'widgets.config.button.label.placeholder',
  Target: 'widgets.config.button.target.label',
  Link: 'widgets.config.button.target.value.link',
  Email: 'widgets.config.button.target.value.email',
  Phone: 'widgets.config.button.target.value.phone',
  Colors: 'widgets.config.button.colors.label',
  Background: 'widgets.config.button.colors.value.background',
  Text: 'widgets.config.button.colors.value.text',
} as const;
const t = createTranslator(buttonConfigMessages);

/**
 * These are functions so that a text is looked up when the field renders, not when the module
 * loads. The Record type demands an entry for each target type.
 */
const buttonTargetPlaceholders: Record<LinkTargetType, () => string> = {
  link: () => we.i18n.get('widgets.config.button.target.placeholder.link'),
  email: () => we.i18n.get('widgets.config.button.target.placeholder.email'),
  phone: () => we.i18n.get('widgets.config.button.target.placeholder.phone'),
};

/**
 * The allowed target types are repeated here by hand. A new one also has to be added to the
 * placeholders, the input modes and the options in TargetFields, or it cannot be chosen or does
 * not pass validation.
 */
const createSchema = () => ({
  label: createRequiredTextSchema(t('Label')),
  targetType: string().required().oneOf(['link', 'email', 'phone']).label(we.i18n.get('Target type')),
  targetUrl: createRequiredTextSchema(t('Target')),
  bgColor: string(),
  textColor: string(),
});

/**
 * Selects the on-screen keyboard. The type 'phone' maps to 'tel', since the inputmode attribute
 * knows no "phone".
 */
const inputModes = { link: 'url', email: 'email', phone: 'tel' } as const;

/**
 * Choosing another type changes the keyboard and the placeholder of the second field. Nothing here
 * clears or converts a target that has already been entered.
 */
function TargetFields() {
  const { targetType } = useFormValues<ButtonConfigValues>();
  return (
    <FieldColumns>
      <TargetTypeSelect
        name="targetType"
        className="ui-commons__button-widget-config__target-type-select"
        aria-label={we.i18n.get('Target type')}
        options={[
          { value: 'link', label: t('Link') },
          { value: 'email', label: t('Email') },
          { value: 'phone', label: t('Phone') },
        ]}
      />
      <ConfigTextField
        name="targetUrl"
        inputMode={inputModes[targetType]}
        placeholder={buttonTargetPlaceholders[targetType]()}
      />
    </FieldColumns>
  );
}

/**
 * The caller's props are spread first, so the title, width, defaults and schema set here take
 * precedence over them.
 */
export const ButtonConfigDialog = (props: ConfigDialogProps<ButtonConfigValues>) => (
  <ConfigDialog
    {...props}
    className="ui-commons__button-widget-config__wrapper"
    titleClassName="ui-commons__button-widget-config__config-title"
    title={t('Button widget')}
    width={600}
    defaults={{ targetType: 'link' }}
    createSchema={createSchema}
  >
    <ConfigSection title={t('Button')} titleClassName="ui-commons__button-widget-config__section-title">
      <ConfigFormRow label={t('Label')}>
        <ConfigTextField name="label" placeholder={t('New button')} autoComplete="off" />
      </ConfigFormRow>
      <ConfigFormRow label={t('Target')}>
        <TargetFields />
      </ConfigFormRow>
      <ConfigFormRow label={t('Colors')}>
        <FieldColumns>
          <BrandingColorField name="bgColor" label={t('Background')} kind="background" />
          <BrandingColorField name="textColor" label={t('Text')} kind="text" />
        </FieldColumns>
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);

/**
 * The doubled && raises the specificity above that of a single class, so these rules win over the
 * select's own ones regardless of their order. The select then keeps its natural width beside the
 * text field. The constant may follow its use, because TargetFields reads it only when rendering.
 */
const TargetTypeSelect = styled(ConfigSelectField)`
  && {
    flex: none;
    width: auto;
  }
`;
