/** The files that the app reads at start, and the events that it reports. */
import type { Id, Localized, NativePlatform, Platform } from './common';
import type { Branch, BranchConfig, SsoConfig } from './session';

export interface AppConfig {
  // /src/app.json
  appSlug: string;
  appTitle: Localized<string>;
  branchSlug: string;
  branchSnapshot: Partial<Branch> & { id: Id; name: string; config: BranchConfig }; // as it was when the app was built
  system: {
    baseURL: string; // the backend's origin
    webURLs: { default: string; merla?: string; [name: string]: string | undefined }; // also production, acs, appForTrovaneControl, plugin-form, wams
    type: 'live' | 'test';
    region: string;
    systemSlug: string;
  };
  distConfig: { type: string; storeLinks: { platform: NativePlatform; link: string }[] };
  ssoConfig?: { [configKey: string]: SsoConfig };
  publicArea?: { apiToken: string; restrictedPlatforms?: Platform[] };
  activeDirectory?: boolean;
  options?: AppOptions;
}
export interface AppOptions {
  velmarkAdjustments?: boolean;
  disableProfile?: boolean;
  useSimpleIosSidebar?: boolean;
  disableSupportPage?: boolean;
  disableSupportEmail?: boolean;
  disableRecommend?: boolean;
  useInformalLanguage?: boolean;
  showExternalLinkWarning?: boolean;
  disableNativeRateLinks?: boolean;
  disableNativeGetLinks?: boolean;
  darkLoginScreen?: boolean;
  hideDisabledLanguages?: boolean;
  disableAccountRemoval?: boolean;
  disableAboutPageLogo?: boolean;
  sharePointHosts?: string[]; // origins; absent: any page that embeds the app
  sidebarSubtitles?: { [menuItemId: string]: string }; // "{{key}}" names a text key
  disableSignupView?: true | ('email' | 'code')[];
  autoLogin_user?: string;
  autoLogin_password?: string;
  simpleCodeLogin?: { mailDomain: string; secretPrefix: string }; // absent: access codes go straight to verification
}
export interface Dependency {
  name: string;
  licenseText: string;
} // one entry of /src/dependencies.json
export type TextBundle = { [key: string]: string };

export interface UsageEvent {
  event: string;
  properties: { [name: string]: unknown };
  client: string;
}
export interface PerfEvent {
  duration: number;
  type: string;
  context: { [name: string]: unknown };
  environment: { browser: string; os: string; native: boolean; version: string };
  uuid: string;
}
