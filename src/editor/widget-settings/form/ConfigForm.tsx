/** A settings form: stores the values, validates them after every change, and shows why it cannot be submitted. */
import { type FormEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { type DefaultValues, type FieldValues, FormProvider, useForm } from 'react-hook-form';
import { useUnsavedInput } from '~/ui/widgets/dialog/useUnsavedInput';
import { ERROR_CLASS, FallbackErrorLine } from '../fields/FieldErrorMessage';
import { type CreateSchema, createResolver, getErrorMessage } from './validation';

export interface ConfigFormProps<Values> {
  initialValues: Values;
  createSchema?: CreateSchema<Values>;
  /** Receives all values, including those without a field. `isChanged` is false if they equal the initial values. */
  onSubmit: (values: Values, isChanged?: boolean) => void;
  children: ReactNode;
  /** Rendered below an error that no field shows. */
  footer?: ReactNode;
}

/** Treats empty texts as undefined, so that typing and deleting a text is not a change. */
const toSnapshot = (values: object) =>
  JSON.stringify(values, (_key, value) => (value === '' ? undefined : value));

function revealFirstError(form: HTMLFormElement | null) {
  form?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus({ preventScroll: true });
  form?.querySelector(`.${ERROR_CLASS}`)?.parentElement?.scrollIntoView?.({ block: 'nearest' });
}

export function ConfigForm<Values extends FieldValues>({
  initialValues,
  createSchema,
  onSubmit,
  children,
  footer,
}: ConfigFormProps<Values>) {
  const element = useRef<HTMLFormElement>(null);
  const form = useForm<Values>({
    defaultValues: initialValues as DefaultValues<Values>,
    resolver: createResolver(createSchema),
    mode: 'onTouched',
  });
  const [initialSnapshot] = useState(() => toSnapshot(initialValues));
  const isChanged = (values: Values) => toSnapshot(values) !== initialSnapshot;
  useUnsavedInput(() => isChanged(form.getValues()));
  const { watch, trigger, formState } = form;
  const { errors, submitCount } = formState;

  // The validation of a value can depend on others, so every change validates all of them.
  useEffect(() => {
    void trigger();
    return watch(() => void trigger()).unsubscribe;
  }, [watch, trigger]);

  useEffect(() => {
    if (submitCount) revealFirstError(element.current);
  }, [submitCount]);

  const submit = (event: FormEvent) => {
    // Otherwise a form in a modal would also submit the form below it.
    event.stopPropagation();
    void form.handleSubmit(values => onSubmit(values, isChanged(values)))(event);
  };

  return (
    <FormProvider {...form}>
      <form ref={element} noValidate onSubmit={submit}>
        {children}
        <FallbackErrorLine error={submitCount ? getErrorMessage(errors) : undefined} />
        {footer}
      </form>
    </FormProvider>
  );
}
