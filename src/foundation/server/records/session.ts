/** The session response with the user, the branch, the sign-in configuration and the legal documents. */
import type {
  EntityList,
  Html,
  Id,
  ImageVariants,
  Link,
  Locale,
  Localized,
  NativePlatform,
  Timestamp,
} from './common';
import type { SpaceLinks } from './linkSets';
import type { MenuItem, Plugin } from './menu';

export interface SessionInfo {
  sessionID?: string; // missing for a signed-out visitor
  csrfToken?: string;
  type?: string; // name of a pending exception: the sign-up is incomplete, and the user counts as temporary
  user?: User; // missing: nobody is signed in
  token?: PublicAreaInfo; // only in responses to requests with the token of the public area
  groups?: { total: number }; // groups that users can join by themselves; above 0, the user may manage memberships
  plugins?: EntityList<Plugin>; // the plugins of which the user (or public visitor) may use an installation
  app: SignInInfo; // in every response, signed in or not
  versions: { backend: string };
}

export interface PublicAreaInfo {
  branch: Branch;
  config?: { flags: string[] };
  menuNodes: { data: MenuItem[] }; // empty: the branch has no public area
}

export interface SignInInfo {
  onboarding?: { views: OnboardingView[] }; // missing: the client shows its own login page
  legal?: LegalConfig; // the branch's legal documents, also for signed-out visitors
  ssoConfig?: { [configKey: string]: SsoConfig }; // replaces the `ssoConfig` of app.json
}

export interface SsoConfig {
  id: string;
  type: 'OpenID' | 'SAML';
  name: string; // "Sign in with {name} account"
  forced: boolean; // true for at most one; then only single sign-on is offered
  alternativeReviewerLogin?: boolean; // the iOS shell also offers the password login
  basicAuth?: boolean; // the provider's pages use basic authentication
}

export interface OnboardingView {
  id: 'signin' | 'sso' | 'accesscode' | 'bonding' | 'access';
  type: 'form' | 'sso' | 'external';
  display?: 'embedded' | 'button' | 'page'; // embedded: shown in the list; otherwise a link opens the view
  configKey?: string; // key in ssoConfig
  displayName?: string;
  localization?: Localized<{ title?: string; description?: string; label?: string }>;
  links: { submit?: FormLink; start?: FormLink }; // submit: form and external views; start: sso views
  recovery?: RecoveryView;
}
export interface RecoveryView {
  id: 'code' | 'email' | 'mixed';
  type: 'form';
  display?: 'embedded' | 'button' | 'page';
  localization?: OnboardingView['localization'];
  links: { submit: FormLink };
}
export interface FormLink extends Link {
  form?: FormField[]; // in display order
  localization?: Localized<{ label?: string; title?: string }>;
}
export interface FormField {
  id: string; // request parameter: identifier, secret, slug, recoveryCode, firstName, lastName, userName, emails/primary
  format: 'text' | 'email' | 'password' | 'tel' | 'url';
  required?: boolean;
  value?: string; // preset value; the field is then disabled
  localization?: Localized<{ title?: string; placeholder?: string; description?: string; icon?: string }>;
}

export interface LegalConfig {
  items: LegalDocument[];
  confirmation?: {
    enabled: boolean;
    resetConfirmation?: boolean; // earlier confirmations were reset; the client does not act on it
    localization: Localized<{ content: string }>; // text with document slugs in braces: "I accept {terms}"
  };
}
export interface LegalDocument {
  id: string;
  slug: string;
  majorVersion: number;
  minorVersion: number;
  confirmable: boolean;
  showInPublic: boolean;
  visibility: 'all' | 'none';
  localization: Localized<{ title: string; content?: Html; url?: string }>; // url: the document is on another site
}
export interface ConfirmedDocument {
  id: string;
  majorVersion: number;
  minorVersion: number;
}

export interface User {
  id: Id;
  entityType: 'user';
  externalID?: string;
  firstName?: string;
  lastName?: string;
  name?: string; // only for authors that are not people
  status: 'activated' | 'pending';
  enabled: boolean;
  pending: boolean; // the same state as `status`, for lists
  created?: Timestamp;
  avatar?: ImageVariants; // same picture as profile.avatar
  position?: string;
  department?: string;
  location?: string;
  publicEmailAddress?: string;
  profile: UserProfile;
  chatOptOut?: boolean;
  source?: { name?: string; type?: string };
  links?: { conversation?: { href: string } }; // app path of the direct chat, not an absolute URL

  // in the user's own record, and in the acknowledgement lists that editors export
  emails?: { primary?: string; placeholder?: boolean }; // placeholder: not a real address, never shown
  userName?: { value: string };
  tags?: string[];
  groupIDs?: Id[];
  branchRole?: string;

  // only in the user's own record
  signinMethods?: ('credentials' | 'sso' | 'simple_code')[];
  rights?: string[]; // global rights
  role?: { type: 'admin' | 'editor' | 'user' };
  pushChannel?: string; // "user_" + id if missing
  config?: UserConfig;
  branch?: Branch;

  // only for user administration, never in the lists of readers or editors
  verificationCode?: { mail?: string };
  secret?: { plain?: string };
  recoveryCode?: { plain?: string; expires?: number }; // expires: -1 means never
}
export interface UserProfile {
  avatar?: ImageVariants; // thumb.url contains the chosen crop as "c_crop,w_..,h_..,x_..,y_.."
  [slug: string]: string | ImageVariants | null | undefined; // one value per profile field of the branch
}

export interface UserConfig {
  flags: string[];
  locale?: Locale;
  tutorialActive?: boolean;
  signupGroupsActive?: boolean;
  chatOptOut?: boolean;
  preventTracking?: boolean;
  notificationSettings?: NotificationSettings;
  notifications?: { email: boolean };
}
export interface NotificationSettings {
  // the client must send back every entry that it received
  posts?: { push?: boolean; email?: boolean };
  comments?: { push?: boolean; email?: boolean };
  mentions?: { push?: boolean };
  chat?: { push?: boolean; email?: boolean };
  [section: string]: { [toggle: string]: boolean | undefined } | undefined;
}

export interface Branch {
  id: Id; // also the id of the branch's own space
  slug: string;
  name: string;
  webURL?: string; // the tenant's URL; if missing, system.webURLs.default
  colors: { backgroundColor: string; textColor?: string };
  image?: ImageVariants; // the logo
  backgroundImage?: ImageVariants;
  tags?: string[];
  profilefields: ProfileField[]; // in display order
  config: BranchConfig;
  whitelabel?: { secureCdnURL?: string };
  apps?: AppDistribution;
  links?: SpaceLinks; // the branch managed as one space (admin panel)
}
export interface BranchConfig {
  flags: string[];
  displayName?: string;
  availableLocales: Locale[];
  defaultLocale: Locale;
  passwordPolicy?: PasswordPolicy;
  customJS?: string[]; // scripts that the app loads after the first page
  tutorialActive?: boolean;
  tutorialParts?: { contents: Localized<{ title?: string; content?: Html; image?: ImageVariants }> }[];
  signupGroupsActive?: boolean;
  internalTranslationEnabled?: boolean;
  walkthrough_usedApps?: boolean; // true: that walkthrough has been completed
}
export interface PasswordPolicy {
  minimumLength?: number;
  minimumComplexity?: number;
}
export interface ProfileField {
  slug: string; // built in: avatar, firstName, lastName, position, department, location, phoneNumber, publicEmailAddress
  type: 'string' | 'image';
  format:
    | 'simpleString'
    | 'email'
    | 'phone'
    | 'uri'
    | 'address'
    | 'slack'
    | 'linkedin'
    | 'gender'
    | 'userAvatar'
    | 'simpleImage';
  readOnly: boolean;
  optional: boolean;
  visible: boolean;
  primary?: boolean; // shown in a person's summary line
  localization?: Localized<{ title: string; icon?: string; image?: ImageVariants }>;
}
export interface AppDistribution {
  sections: {
    type: 'directDownloadPage' | 'customerPublicStore' | 'trovanePublicStore' | 'appleBusinessManager';
    links: { platform: NativePlatform; link: string }[];
  }[];
  recommendedVersion?: { ios?: string; android?: string };
  downloadLink?: { ios?: string; android?: string }; // links to the branch's own downloads
}
