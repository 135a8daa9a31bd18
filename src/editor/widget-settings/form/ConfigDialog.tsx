/** The frame of all settings dialogs: heading, the "General" section, the dialog's own sections, Cancel and OK. */
import { type ReactNode, useRef } from 'react';
import { canEditWidgets } from '../common/canEditWidgets';
import { loadManagedGroupOptions } from '../common/optionLoaders';
import {
  getInitialWidgetSettings,
  type WidgetSettingsValues,
  widgetSettingsSchema,
} from '../common/WidgetSettingsValues';
import { ConfigDialogFooter } from '../layout/ConfigDialogFooter';
import { BaseConfigTitle, BaseConfigWrapper } from '../layout/frame';
import { ConfigForm, type ConfigFormProps } from './ConfigForm';
import { type GeneralSettingsProps, GeneralSettingsSection } from './GeneralSettingsSection';
import type { CreateSchema } from './validation';

/** Props that a dialog receives from its caller and passes on to `ConfigDialog`. */
export interface ConfigDialogProps<Values> extends Partial<GeneralSettingsProps> {
  initialValues?: Partial<Values>;
  onSubmit: ConfigFormProps<Values>['onSubmit'];
  onCancel: () => void;
}

interface Props<Values> extends ConfigDialogProps<Values> {
  title: ReactNode;
  /** Used for values that are undefined in `initialValues`. */
  defaults?: Partial<Values>;
  /** Validation of the dialog's own fields. */
  createSchema?: CreateSchema<Values>;
  width?: number;
  className?: string;
  titleClassName?: string;
  children?: ReactNode;
}

const omitUndefined = (values: object = {}) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined));

/** Ignores further clicks on OK while the modal is closing. */
export function useSubmitOnce<Args extends unknown[]>(onSubmit: (...args: Args) => void) {
  const isSubmitted = useRef(false);
  return (...args: Args) => {
    if (isSubmitted.current) return;
    isSubmitted.current = true;
    onSubmit(...args);
  };
}

export function ConfigDialog<Values extends WidgetSettingsValues>({
  title,
  defaults,
  initialValues,
  createSchema,
  onSubmit,
  onCancel,
  isAdmin = canEditWidgets(),
  loadGroups = loadManagedGroupOptions,
  titleLabel,
  width,
  className,
  titleClassName,
  children,
}: Props<Values>) {
  return (
    <BaseConfigWrapper className={className} $width={width}>
      <BaseConfigTitle className={titleClassName}>{title}</BaseConfigTitle>
      <ConfigForm<Values>
        initialValues={getInitialWidgetSettings({ ...defaults, ...omitUndefined(initialValues) } as Values)}
        createSchema={values => ({ ...widgetSettingsSchema, ...createSchema?.(values) })}
        onSubmit={useSubmitOnce(onSubmit)}
        footer={<ConfigDialogFooter onCancel={onCancel} />}
      >
        <GeneralSettingsSection isAdmin={isAdmin} loadGroups={loadGroups} titleLabel={titleLabel} />
        {children}
      </ConfigForm>
    </BaseConfigWrapper>
  );
}
