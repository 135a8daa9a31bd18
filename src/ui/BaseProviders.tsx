/**
 * The part of `AppProviders` without query cache and store: theme and error boundary. For roots that load with a first
 * page (shell, sign-in, feed, post, rich text), so that the query library is not loaded at every start.
 */
import type { ReactNode } from 'react';
import { ErrorBoundary } from './ErrorBoundary';
import { ThemeProvider, type ThemeProviderProps } from './theme/ThemeProvider';

export interface ProvidersProps extends ThemeProviderProps {
  /** Rendered instead of the children after a render error. */
  fallback?: ReactNode;
}

export const BaseProviders = ({ fallback, children, ...theme }: ProvidersProps) => (
  <ThemeProvider {...theme}>
    <ErrorBoundary fallback={fallback}>{children}</ErrorBoundary>
  </ThemeProvider>
);
