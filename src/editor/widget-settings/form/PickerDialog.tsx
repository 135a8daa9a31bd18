/** The frame of small dialogs that only select something to insert, without the widgets' common settings. */
import type { FieldValues } from 'react-hook-form';
import { ConfigDialogFooter } from '../layout/ConfigDialogFooter';
import { BaseConfigTitle, BaseConfigWrapper } from '../layout/frame';
import { useSubmitOnce } from './ConfigDialog';
import { ConfigForm, type ConfigFormProps } from './ConfigForm';

type PickerDialogProps<Values> = ConfigFormProps<Values> & { title: string; onCancel: () => void };

export const PickerDialog = <Values extends FieldValues>({
  title,
  onSubmit,
  onCancel,
  ...form
}: PickerDialogProps<Values>) => (
  <BaseConfigWrapper>
    <BaseConfigTitle>{title}</BaseConfigTitle>
    <ConfigForm
      {...form}
      onSubmit={useSubmitOnce(onSubmit)}
      footer={<ConfigDialogFooter onCancel={onCancel} />}
    />
  </BaseConfigWrapper>
);
