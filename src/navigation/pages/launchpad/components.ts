/** What renders the launchpad, loaded together on demand. */
export { Launchpad } from './Launchpad';
export { LaunchpadDropdown } from './LaunchpadDropdown';
