/**
 * Settings shared by the dialogs of framed content: a height per device, and switches for interaction and scrolling.
 */
import { useEffect } from 'react';
import { boolean, number } from 'yup';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { useField, useFormValues } from '../form/useField';
import { ConfigFormRow, type ConfigFormRowProps } from '../layout/ConfigFormRow';
import { ConfigToggleField } from './ConfigToggleField';
import { NumberUnitField } from './NumberUnitField';

export interface FrameSettingsValues extends WidgetSettingsValues {
  height?: number;
  heightMobile?: number;
  enableInteraction: boolean;
  enableScrolling: boolean;
}

/**
 * These are spread onto the row, and the label also names the switch for screen readers.
 */
interface SwitchTexts {
  label: string;
  hint: ConfigFormRowProps['hint'];
}

/**
 * Used both for the rows and in createFrameSchema, so validation messages name a field as the form
 * does.
 */
interface HeightLabels {
  heightLabel: string;
  heightMobileLabel: string;
}

interface FrameSettingsRowsProps extends HeightLabels {
  unitName: string;
  interaction: SwitchTexts;
  scrolling: SwitchTexts;
}

/** An empty height means the default. Hidden fields are not validated, because they cannot be corrected. */
export const createFrameSchema = (values: FrameSettingsValues, labels: HeightLabels) => ({
  ...(values.webVisibility && { height: number().min(1).label(labels.heightLabel) }),
  ...(values.mobileVisibility && { heightMobile: number().min(1).label(labels.heightMobileLabel) }),
  enableInteraction: boolean(),
  enableScrolling: boolean(),
});

/**
 * The field names are fixed, so the surrounding form has to hold FrameSettingsValues. The height
 * rows follow the visibility values as they change. Hiding a row does not clear its height, so the
 * number is there again when the device is switched back on.
 */
export function FrameSettingsRows({
  unitName,
  heightLabel,
  heightMobileLabel,
  interaction,
  scrolling,
}: FrameSettingsRowsProps) {
  const { webVisibility, mobileVisibility, enableInteraction } = useFormValues<FrameSettingsValues>();
  const scrollingField = useField<boolean>('enableScrolling');

  // Scrolling requires interaction, so it is switched off in the form's values too, not just
  // disabled. If both are on and the user turns interaction off, the next effect stores false for
  // scrolling. Turning interaction on again leaves scrolling off. Without a dependency list, this
  // also corrects initial values that have scrolling without interaction.
  useEffect(() => {
    // The check of the current value is what ends the cycle: once false is stored, the effect
    // writes nothing more.
    if (!enableInteraction && scrollingField.value) scrollingField.setValue(false);
  });

  return (
    <>
      {webVisibility && (
        <ConfigFormRow label={heightLabel}>
          <NumberUnitField name="height" min={1} placeholder={heightLabel} unitName={unitName} />
        </ConfigFormRow>
      )}
      {mobileVisibility && (
        <ConfigFormRow label={heightMobileLabel}>
          <NumberUnitField name="heightMobile" min={1} placeholder={heightMobileLabel} unitName={unitName} />
        </ConfigFormRow>
      )}
      <ConfigFormRow {...interaction}>
        <ConfigToggleField name="enableInteraction" ariaLabel={interaction.label} />
      </ConfigFormRow>
      <ConfigFormRow {...scrolling} disabled={!enableInteraction}>
        <ConfigToggleField name="enableScrolling" ariaLabel={scrolling.label} disabled={!enableInteraction} />
      </ConfigFormRow>
    </>
  );
}
