/** The "client" store: through it components and outside bundles read what kind of device the app runs on. */

import type { AppClient } from './App';
import { AdapterStore, adapterStore } from './adapterStore';

/** The backend systems that the app is built for, by their slug. */
export type Environment = 'live' | 'liveDE' | 'testDE' | 'dev' | 'local' | (string & {});

export const clientAdapterStore = adapterStore<AppClient>(
  'client',
  () => new AdapterStore(undefined as unknown as AppClient),
);

export const setClientAdapter = (client: AppClient) => clientAdapterStore.set(client);
export const getClientAdapter = () => clientAdapterStore.get();
