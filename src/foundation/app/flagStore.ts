/** The "featureFlags" store: how independently built bundles ask for a flag. */

import { AdapterStore, adapterStore } from './adapterStore';
import type { FeatureFlag } from './FeatureFlag';

interface FeatureFlagsAdapter {
  has(flag: FeatureFlag): boolean;
}

export const featureFlagsStore = adapterStore<FeatureFlagsAdapter>(
  'featureFlags',
  () => new AdapterStore<FeatureFlagsAdapter>({ has: () => false }),
);
