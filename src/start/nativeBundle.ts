/** The entry of the phone shell's bundle: the native runtime, and what outside code needs when it loads that itself. */
export * from '~/foundation/runtime/native';
export { applyBackwardsCompatibility, updateTheme } from './backwardsCompatibility';
