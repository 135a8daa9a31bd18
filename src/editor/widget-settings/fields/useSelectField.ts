/** Returns the props that connect one of the app's selects with a form field and style it like the dialogs' inputs. */
import type { ReactNode } from 'react';
import type { CSSObjectWithLabel } from 'react-select';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';

/**
 * Builds the styles and props that tie a react-select to a form field. The field's error drives
 * the red border, aria-invalid and aria-errormessage alike, so they cannot disagree. The field is
 * returned beside the props, because value and onChange are left to the caller, which decides what
 * is stored.
 */
export const getConfigSelectStyles = (isInvalid = false) => ({
  container: (base: CSSObjectWithLabel) => ({ ...base, width: '100%', fontSize: 15 }),
  // The error colour is set for hover too, because react-select's base style has a border colour
  // of its own there.
  control: (base: CSSObjectWithLabel, { isFocused }: { isFocused: boolean }) => ({
    ...base,
    height: 48,
    minHeight: 48,
    ...(isInvalid && {
      '&, &:hover': { borderColor: 'var(--red)' },
      boxShadow: isFocused ? '0 0 0 1px var(--red)' : 'none',
    }),
  }),
  multiValue: (base: CSSObjectWithLabel) => ({
    ...base,
    alignItems: 'center',
    margin: '0 0 6px',
    paddingLeft: 6,
    borderRadius: 8,
    background: 'var(--ground)',
    fontSize: 15,
  }),
  multiValueLabel: (base: CSSObjectWithLabel) => ({ ...base, flex: 1, color: 'var(--text)', fontSize: 15 }),
});

/**
 * Only the label and the placeholder are read from props, to label the select. The caller has to
 * pass its other props to the select itself.
 */
export function useSelectField<Value>(
  name: string,
  props: { 'aria-label'?: string; placeholder?: ReactNode },
) {
  const field = useField<Value>(name);
  const selectProps = {
    instanceId: name,
    menuPlacement: 'auto' as const,
    styles: getConfigSelectStyles(!!field.error),
    onBlur: () => field.setTouched(),
    'aria-invalid': !!field.error,
    'aria-errormessage': field.error && field.errorId,
    ...useFieldLabel(props['aria-label'], props.placeholder),
  };
  return { field, selectProps };
}
