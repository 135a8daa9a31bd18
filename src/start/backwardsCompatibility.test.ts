/*
 * Checks both results of `applyBackwardsCompatibility`: the request builder it returns and the
 * theme it completes in place. The test replaces the contents of two shared stores, so the check
 * of the current builder has to come first.
 */
import { expect, test } from 'vitest';
import { LegacyRequestBuilderAdapter } from '~/foundation/server/rest/LegacyRequestBuilderAdapter';
import type { RequestBuilder } from '~/foundation/server/rest/RequestBuilder';
import { getRequestBuilder, setRequestBuilder } from '~/foundation/server/rest/requestBuilderStore';
import { defaultTheme } from '~/ui/theme/palette';
import { themeStore } from '~/ui/theme/themeStore';
import { applyBackwardsCompatibility } from './backwardsCompatibility';

test('adapts the request builder and theme of an older page, and keeps its own colours', () => {
  const current = getRequestBuilder();
  expect(applyBackwardsCompatibility()).toBe(current);

  // Without a `version` the builder counts as version 0, which is below 2 and gets it wrapped.
  setRequestBuilder({ buildRequest: current.buildRequest } as RequestBuilder);
  const theme = { colors: { blue: 'navy' } };
  themeStore.set(theme as unknown as typeof defaultTheme);
  expect(applyBackwardsCompatibility()).toBeInstanceOf(LegacyRequestBuilderAdapter);
  expect(theme).toEqual({ ...defaultTheme, colors: { ...defaultTheme.colors, blue: 'navy' } });
});
