/**
 * The part of `AppProviders` without query cache and store: theme and error boundary. Only for roots that load
 * with the first page, where those two libraries would be paid for at every start.
 */
import type { ReactNode } from 'react';
import { ErrorBoundary } from './ErrorBoundary';
import { ThemeProvider, type ThemeProviderProps } from './theme/ThemeProvider';

export interface ProvidersProps extends ThemeProviderProps {
  /** Rendered in place of the children after a render error. */
  fallback?: ReactNode;
}

export const BaseProviders = ({ fallback, children, ...theme }: ProvidersProps) => (
  <ThemeProvider {...theme}>
    <ErrorBoundary fallback={fallback}>{children}</ErrorBoundary>
  </ThemeProvider>
);
