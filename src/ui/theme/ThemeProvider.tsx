/** The theme for a tree of styled components. Most screens use `ThemeProvider` without props. */
import { type ReactNode, useMemo } from 'react';
import { ThemeProvider as StyledThemeProvider } from 'styled-components';
import { useAdapterStore } from '~/foundation/app/useAdapterStore';
import { getThemeInfo, withClientColors } from './branchTheme';
import type { AppTheme } from './palette';
import { themeStore } from './themeStore';

/** The current theme; the component renders again when it changes. */
export const useThemeStore = (): AppTheme => useAdapterStore(themeStore)[0];

/** Provides `theme`, or by default the store's theme, to styled components. */
export function ThemeStoreProvider({ theme, children }: { theme?: Partial<AppTheme>; children?: ReactNode }) {
  const storeTheme = useThemeStore();
  return <StyledThemeProvider theme={theme ?? storeTheme}>{children}</StyledThemeProvider>;
}

/** The current theme. With `force`, it has the branch's own colours even if another theme is set. */
export function useClientTheme(force = false): AppTheme {
  const theme = useThemeStore();
  return useMemo(() => {
    if (!force) return theme;
    const info = getThemeInfo();
    return { ...theme, ...info, colors: withClientColors(theme.colors, info) };
  }, [theme, force]);
}

export interface ThemeProviderProps {
  forceClientTheme?: boolean;
  theme?: Partial<AppTheme>;
  children?: ReactNode;
}

export function ThemeProvider({ forceClientTheme = false, theme, children }: ThemeProviderProps) {
  const clientTheme = useClientTheme(forceClientTheme);
  return <ThemeStoreProvider theme={forceClientTheme ? clientTheme : theme}>{children}</ThemeStoreProvider>;
}

/** For content outside the app's component tree: dialog bodies and the editor's own controls. */
export const ContentThemeProvider = ({ children }: { children?: ReactNode }) => (
  <ThemeProvider>{children}</ThemeProvider>
);
