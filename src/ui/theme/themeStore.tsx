/** The "theme" store: the theme in force, which the styled components of all bundles on the page share. */
import type { ReactNode } from 'react';
import { ThemeProvider as StyledThemeProvider } from 'styled-components';
import { App } from '~/foundation/app/App';
import { AdapterStore, adapterStore, useAdapterStore } from '~/foundation/app/adapterStore';
import { type AppTheme, defaultTheme } from './palette';

export const themeStore = adapterStore<AppTheme>(
  'theme',
  () => new AdapterStore<AppTheme>({ ...structuredClone(defaultTheme), client: App }),
);

/** For components: the theme in force, drawn again when it changes. */
export const useThemeStore = (): AppTheme => useAdapterStore(themeStore)[0];

/** Hands `theme`, else the store's theme, to the styled components below. */
export function ThemeStoreProvider({ theme, children }: { theme?: Partial<AppTheme>; children?: ReactNode }) {
  const storeTheme = useThemeStore();
  return <StyledThemeProvider theme={theme ?? storeTheme}>{children}</StyledThemeProvider>;
}
