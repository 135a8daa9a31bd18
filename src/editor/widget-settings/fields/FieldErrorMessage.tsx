/** The error message below a field. */
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { ErrorText } from '~/ui/theme/StyleHelpers';
import { useField } from '../form/useField';

export const ERROR_CLASS = 'ui-commons__config-input__error';

export const ErrorMessageContainer = styled(ErrorText).attrs({ className: ERROR_CLASS, role: 'alert' })`
  display: block;
`;

/** For custom fields: `<ErrorLine {...field} />`. */
export const ErrorLine = ({ error, errorId }: { error?: string; errorId?: string }) =>
  error ? <ErrorMessageContainer id={errorId}>{error}</ErrorMessageContainer> : null;

/** Explains why a form cannot be submitted if no field shows an error. It must render whenever the fields do. */
export function FallbackErrorLine({ error }: { error?: string }) {
  const place = useRef<HTMLDivElement>(null);
  const [isNeeded, setIsNeeded] = useState(false);
  useEffect(() => {
    const lines = place.current?.closest('form')?.querySelectorAll(`.${ERROR_CLASS}`) ?? [];
    setIsNeeded(!!error && [...lines].every(line => line.parentElement === place.current));
  });
  return <div ref={place}>{isNeeded && <ErrorLine error={error} />}</div>;
}

export const FieldErrorMessage = ({ name }: { name: string }) => <ErrorLine {...useField(name)} />;
