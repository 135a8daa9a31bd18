/** The launchpad's components, loaded together on demand. */
export { Launchpad } from './Launchpad';
export { LaunchpadDropdown } from './LaunchpadDropdown';
