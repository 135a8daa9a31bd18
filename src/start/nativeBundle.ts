/**
 * Entry of the phone shell's bundle: the native runtime, and what outside scripts need when they load it themselves.
 */
export * from '~/foundation/runtime/native';
export { applyBackwardsCompatibility, updateTheme } from './backwardsCompatibility';
