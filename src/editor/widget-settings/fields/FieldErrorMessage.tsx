/** The line under a field that says what is wrong with it. */
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { ErrorText } from '~/ui/theme/StyleHelpers';
import { useField } from '../form/useField';

export const ERROR_CLASS = 'ui-commons__config-input__error';

export const ErrorMessageContainer = styled(ErrorText).attrs({ className: ERROR_CLASS, role: 'alert' })`
  display: block;
`;

/** For a field's own component: `<ErrorLine {...field} />`. */
export const ErrorLine = ({ error, errorId }: { error?: string; errorId?: string }) =>
  error ? <ErrorMessageContainer id={errorId}>{error}</ErrorMessageContainer> : null;

/** Says why a form refuses to submit, unless one of its fields does. It must render whenever they do. */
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
