/** The line under a field that says what is wrong with it. */
import { styled } from 'styled-components';
import { ErrorText } from '~/ui/theme/StyleHelpers';
import { useField } from '../form/useField';

export const ERROR_CLASS = 'ui-commons__config-input__error';

export const ErrorMessageContainer = styled(ErrorText).attrs({ className: ERROR_CLASS, role: 'alert' })`
  display: block;
`;

interface ErrorLineProps {
  error?: string;
  errorId?: string;
  'data-fallback'?: boolean;
}

/** For a field's own component: `<ErrorLine {...field} />`. */
export const ErrorLine = ({ error, errorId, 'data-fallback': isFallback }: ErrorLineProps) =>
  error ? (
    <ErrorMessageContainer id={errorId} data-fallback={isFallback}>
      {error}
    </ErrorMessageContainer>
  ) : null;

export const FieldErrorMessage = ({ name }: { name: string }) => <ErrorLine {...useField(name)} />;
