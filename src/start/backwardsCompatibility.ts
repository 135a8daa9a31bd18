/**
 * For outside scripts that load the native runtime themselves, possibly next to older bundles. Part of the native
 * runtime's bundle, not of the start bundle.
 */

import { NativeRuntime } from '~/foundation/runtime/native/NativeRuntime';
import { getRuntimeAdapter, setRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { hasShell } from '~/foundation/runtime/shell';
import {
  type AnyRequestBuilder,
  LegacyRequestBuilderAdapter,
} from '~/foundation/server/rest/LegacyRequestBuilderAdapter';
import { getRequestBuilder } from '~/foundation/server/rest/requestBuilderStore';
import { defaultTheme } from '~/ui/theme/palette';
import { themeStore } from '~/ui/theme/themeStore';

/** Sets up runtime and theme, and returns the request builder to use. */
export function applyBackwardsCompatibility(): AnyRequestBuilder {
  if (hasShell() && getRuntimeAdapter() !== NativeRuntime) setRuntimeAdapter(NativeRuntime);
  updateTheme();
  const builder = getRequestBuilder();
  return (builder.version ?? 0) < 2 ? new LegacyRequestBuilderAdapter(builder) : builder;
}

/** Adds missing default values to the page's theme, in place. */
export function updateTheme() {
  fillIn(themeStore.get(), defaultTheme);
}

function fillIn(target: object, defaults: object) {
  const values = target as Record<string, unknown>;
  for (const [key, value] of Object.entries(defaults)) {
    if (!(key in values)) values[key] = value;
    else if (isRecord(values[key]) && isRecord(value)) fillIn(values[key], value);
  }
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;
