/**
 * The app's neutral colours and the theme that styled components use by default. base.css defines the same values as
 * custom properties; screens may use either. The branch's colours are added by `branchTheme` and `syncBranchTheme`.
 */
export const ThemeColors = {
  blue: '#1767b1',
  blueLight: '#8fbde8',
  green: '#1a7f4b',
  greenLight: '#5fb98a',
  orangeDark: '#a65300',
  red: '#c22f2b',
  redLight: '#c22f2b',
  black: '#16202c',
  text: '#16202c',
  textPrimary: '#16202c',
  textSecondary: '#465364',
  textTertiary: '#5f6c7d',
  textGreyBase: '#5f6c7d',
  textLight: '#ffffff',
  textPlaceholder: '#5f6c7d',
  greyLight: '#5f6c7d',
  backgroundBase: '#ffffff',
  backgroundPrimary: '#f3f5f8',
  backgroundSecondary: '#eceff4',
  backgroundTertiary: '#e3e8ee',
  backgroundField: '#ffffff',
  backgroundLevel1: '#eceff4',
  backgroundLevel2: '#e3e8ee',
  backgroundLevel3: '#d7dee7',
  backgroundLevel4: '#7b8798',
  borderSolid: '#cbd3dd',
  borderTranslucent: 'rgba(22, 32, 44, 0.06)',
  hairline: '#e3e8ee',
  hairlineDark: '#cbd3dd',
  overlayDark: 'rgba(22, 32, 44, 0.55)',
  pressedState: '#e3e8ee',
  clientForeground: '#eceff4',
} as const;

export type PaletteColors = Record<keyof typeof ThemeColors, string>;

/** The branch's colours; those ending in "A11y" are for text and shapes that need more contrast. */
export interface ClientColors {
  clientPrimary: string;
  clientPrimaryA11y: string;
  clientSecondary: string;
  clientSecondaryA11y: string;
}

/** The branch's part of the theme. The colours are missing if the branch has none. */
export interface ThemeInfo {
  bgColor?: string;
  bgColorDarkened1?: string;
  bgColorDarkened2?: string;
  bgColorDarkened2Opaque?: string;
  textColor?: string;
  logoURL?: string;
  bgImg?: string;
  /** Whether the main colour is hardly visible on white. */
  tooLightBg?: boolean;
}

export interface AppTheme extends ThemeInfo {
  colors: PaletteColors & ClientColors;
  zIndex: { backdrop: number; dialog: number };
  client?: { isAndroid: boolean; isIOS: boolean };
}

export const defaultTheme: AppTheme = {
  colors: {
    ...ThemeColors,
    clientPrimary: ThemeColors.blue,
    clientPrimaryA11y: ThemeColors.blue,
    clientSecondary: ThemeColors.textLight,
    clientSecondaryA11y: ThemeColors.textLight,
  },
  zIndex: { backdrop: 310, dialog: 320 },
};

declare module 'styled-components' {
  /** Empty outside a theme provider. */
  export interface DefaultTheme extends Partial<AppTheme> {}
}
