/** The "theme" store: the current theme, shared by the styled components of all bundles on the page. */
import { App } from '~/foundation/app/App';
import { AdapterStore, adapterStore } from '~/foundation/app/adapterStore';
import { type AppTheme, defaultTheme } from './palette';

export const themeStore = adapterStore<AppTheme>(
  'theme',
  () => new AdapterStore<AppTheme>({ ...structuredClone(defaultTheme), client: App }),
);
