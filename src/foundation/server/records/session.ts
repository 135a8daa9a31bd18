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
  sessionID?: string; // absent for a signed-out visitor
  csrfToken?: string;
  type?: string; // name of a pending exception: the sign-up is not complete, the user counts as temporary
  user?: User; // absent: nobody is signed in
  token?: PublicAreaInfo; // only in answers to requests that carry the public-area token
  groups?: { total: number }; // groups with self-service; above 0 = the user may manage memberships
  plugins?: EntityList<Plugin>; // those of which the user (or public visitor) may use an installation
  app: SignInInfo; // in every answer, signed in or not
  versions: { backend: string };
}

export interface PublicAreaInfo {
  branch: Branch;
  config?: { flags: string[] };
  menuNodes: { data: MenuItem[] }; // empty: the branch has no public area
}

export interface SignInInfo {
  onboarding?: { views: OnboardingView[] }; // absent: the client shows its own login page
  legal?: LegalConfig; // the branch's legal documents, for everybody
  ssoConfig?: { [configKey: string]: SsoConfig }; // takes the place of ssoConfig of app.json
}

export interface SsoConfig {
  id: string;
  type: 'OpenID' | 'SAML';
  name: string; // "Sign in with {name} account"
  forced: boolean; // at most one; then only single sign-on is offered
  alternativeReviewerLogin?: boolean; // the iOS shell offers the password login beside it
  basicAuth?: boolean; // the provider's pages ask for basic authentication
}

export interface OnboardingView {
  id: 'signin' | 'sso' | 'accesscode' | 'bonding' | 'access';
  type: 'form' | 'sso' | 'external';
  display?: 'embedded' | 'button' | 'page'; // embedded: drawn in the list; else a link opens the view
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
  value?: string; // preset; the field is drawn disabled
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
  localization: Localized<{ title: string; content?: Html; url?: string }>; // url: the document stands outside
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
  name?: string; // only authors that are no persons
  status: 'activated' | 'pending';
  enabled: boolean;
  pending: boolean; // the same state as two switches, for lists
  created?: Timestamp;
  avatar?: ImageVariants; // same picture as profile.avatar
  position?: string;
  department?: string;
  location?: string;
  publicEmailAddress?: string;
  profile: UserProfile;
  chatOptOut?: boolean;
  source?: { name?: string; type?: string };
  links?: { conversation?: { href: string } }; // app path of the direct chat, not an absolute address

  // in the user's own record, and in the acknowledgement lists that editors export
  emails?: { primary?: string; placeholder?: boolean }; // placeholder: not a real address, never shown
  userName?: { value: string };
  tags?: string[];
  groupIDs?: Id[];
  branchRole?: string;

  // only in the user's own record
  signinMethods?: ('credentials' | 'sso' | 'simple_code')[];
  rights?: string[]; // global rights, see below
  role?: { type: 'admin' | 'editor' | 'user' };
  pushChannel?: string; // "user_" + id when absent
  config?: UserConfig;
  branch?: Branch;

  // only for user administration, never in lists that readers or editors get
  verificationCode?: { mail?: string };
  secret?: { plain?: string };
  recoveryCode?: { plain?: string; expires?: number }; // expires -1: never
}
export interface UserProfile {
  avatar?: ImageVariants; // thumb.url holds the chosen crop as "c_crop,w_..,h_..,x_..,y_.."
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
  // the client sends back every entry it received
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
  webURL?: string; // the tenant's web address; else system.webURLs.default
  colors: { backgroundColor: string; textColor?: string };
  image?: ImageVariants; // logo
  backgroundImage?: ImageVariants;
  tags?: string[];
  profilefields: ProfileField[]; // in display order
  config: BranchConfig;
  whitelabel?: { secureCdnURL?: string };
  apps?: AppDistribution;
  links?: SpaceLinks; // for the whole branch as one space (admin panel)
}
export interface BranchConfig {
  flags: string[];
  displayName?: string;
  availableLocales: Locale[];
  defaultLocale: Locale;
  passwordPolicy?: PasswordPolicy;
  customJS?: string[]; // scripts the app loads after the first page
  tutorialActive?: boolean;
  tutorialParts?: { contents: Localized<{ title?: string; content?: Html; image?: ImageVariants }> }[];
  signupGroupsActive?: boolean;
  internalTranslationEnabled?: boolean;
  walkthrough_usedApps?: boolean; // true: that walkthrough is done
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
  primary?: boolean; // part of a person's summary line
  localization?: Localized<{ title: string; icon?: string; image?: ImageVariants }>;
}
export interface AppDistribution {
  sections: {
    type: 'directDownloadPage' | 'customerPublicStore' | 'trovanePublicStore' | 'appleBusinessManager';
    links: { platform: NativePlatform; link: string }[];
  }[];
  recommendedVersion?: { ios?: string; android?: string };
  downloadLink?: { ios?: string; android?: string }; // the branch's own download
}
