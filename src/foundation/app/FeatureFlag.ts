/** A module instead of an object: the build then replaces each flag by its text and leaves out the list. */
import * as featureFlags from './featureFlags';

export { featureFlags as FeatureFlag };
export type FeatureFlag = (typeof featureFlags)[keyof typeof featureFlags];
