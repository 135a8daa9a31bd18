/** The "featureFlags" store: how independently built bundles ask for a flag. */
import { AdapterStore, adapterStore } from './adapterStore';

export interface FeatureFlagsAdapter {
  has(flag: string): boolean;
}

export const featureFlagsStore = adapterStore<FeatureFlagsAdapter>(
  'featureFlags',
  () => new AdapterStore<FeatureFlagsAdapter>({ has: () => false }),
);
