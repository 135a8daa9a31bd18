/** The current theme, for the colours of the shell's own views. Looked up by name, since `ui` owns the store. */
import type { AppTheme } from '~/ui/theme/palette';

export const getTheme = (): Partial<AppTheme> =>
  (globalThis.adapters?.theme?.get() as AppTheme | undefined) ?? {};
