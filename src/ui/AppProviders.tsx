/**
 * Wraps a component root in everything that components need: theme, query cache, store and an error boundary.
 * `mount(element, <AppProviders><Inbox /></AppProviders>)`
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { Provider } from 'react-redux';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { BaseProviders, type ProvidersProps } from './BaseProviders';

export const AppProviders = (props: ProvidersProps) => (
  <QueryClientProvider client={queryClient}>
    <Provider store={store}>
      <BaseProviders {...props} />
    </Provider>
  </QueryClientProvider>
);
