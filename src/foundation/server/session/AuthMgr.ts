/** What `we.authMgr` offers: who uses the app, with which rights, in which branch, and the menu they see. */
import type { DeferredPromise } from '../../app/Deferred';
import type { EmitterMembers } from '../../app/Emitter';
import type {
  AppDistribution,
  Branch,
  BranchConfig,
  Installation,
  LegalConfig,
  LegalDocument,
  MenuItem,
  NativePlatform,
  NotificationSettings,
  OnboardingView,
  Plugin,
  ProfileField,
  SessionInfo,
  User,
  UserConfig,
} from '../records';

/**
 * Maps each event to what its listeners receive. Events with `undefined` carry no data, so
 * listeners have to read the new state from the getters.
 */
export interface AuthEvents {
  branchChanged: undefined;
  branchConfigChanged: undefined;
  branchLocalesChanged: BranchConfig;
  userLocaleChanged: undefined;
  /** The list that `getMenu` returns. */
  menuChanged: MenuItem[];
  /** The root item; the label of its `unreadMarker` is the global unread count. */
  menuRefreshed: MenuItem;
  notificationSettingsChanged: NotificationSettings;
  userSystemProfileFieldChanged: User;
}

/** A session in which a step of the sign-in is still open. Error records fit as they are. */
export interface TemporarySession {
  /**
   * Every field is optional, as often just the id is known. With only `sessionID`, `hasUser` is
   * true while `getUser` returns undefined.
   */
  sessionID?: string;
  csrfToken?: string;
  user?: User;
  type?: string;
}

export type FeedType = 'dashboard' | 'posts';
/**
 * What is certain about a branch before the full record is there: only `id`, `name` and `config`.
 * Any other field may be missing and needs a check.
 */
type BranchSnapshot = Partial<Branch> & Pick<Branch, 'id' | 'name' | 'config'>;

/**
 * Includes the emitter's members, so listeners are added on the same object, as in
 * `authMgr.on('menuChanged', …)`.
 */
export interface AuthMgr extends EmitterMembers<AuthEvents> {
  getSessionID(): string | undefined;
  /**
   * Replaces only the id and keeps the rest of the session info, such as the onboarding
   * configuration. The new id is stored too.
   */
  patchSessionID(sessionID: string): void;
  getSessionInfo(): Partial<SessionInfo> | undefined;
  /**
   * Replaces the session as a whole. Null clears it, and info without a user ends it, even if that
   * info has a `sessionID`.
   */
  _applySessionInfo(info?: Partial<SessionInfo> | null): void;
  applyTemporarySessionInfo(session: TemporarySession): void;
  /**
   * Returns to the session that was there before `applyTemporarySessionInfo`. A second call in a
   * row changes nothing.
   */
  resetTemporarySessionInfo(): void;
  getCsrfToken(): string | undefined;
  setCsrfToken(token: string | undefined): void;
  createRequestId(): string;
  setHasOnboardingConfig(): void;

  /** Also true while only the id of the session is known. */
  hasUser(): boolean;
  /**
   * Can be undefined although `hasUser` is true, namely while a step of the sign-in is open. Code
   * that reads fields of the user must check this value instead.
   */
  getUser(): User | undefined;
  getUserId(): string | undefined;
  getUserName(): string | undefined;
  /**
   * Merges rather than replaces: settings and branch data that the new record lacks are kept from
   * the session.
   */
  updateUser(user: User): void;
  getUserConfig(): UserConfig | undefined;
  /**
   * With a key, the result has the type of that one setting.
   */
  getUserConfig<K extends keyof UserConfig>(key: K): UserConfig[K] | undefined;
  isTemporaryUser(): boolean;
  hasCredentials(): boolean;
  isSSOUserOnly(): boolean;
  isSimpleCodeUser(): boolean;
  hasEmailAddress(): boolean;
  hasPlaceholderEmailAddress(): boolean;
  getPrimaryEmailAddress(user?: Pick<User, 'emails'>): string | undefined;
  hasPreventTracking(): boolean;
  hasUserPreventTracking(): boolean;
  isChatOptOut(): boolean;
  hasTag(tag: string): boolean;
  hasGroups(): boolean;
  getGroupIDsKey(): string;
  getNotificationSettings(): NotificationSettings | undefined;
  getFeedTypePreference(menuItemID: string): FeedType | undefined;
  setFeedTypePreference(menuItemID: string, feedType: FeedType): void;
  needsWalkthrough(name: string): boolean;

  hasFlag(flag: string): boolean;
  hasRight(right: string, rights?: string[] | null): boolean;
  canAccessTrash(): boolean;
  canAccessCampaigns(): boolean;

  /**
   * Without `false` the result may be a snapshot, and the type then guarantees just three fields.
   * Pass `false` where the full record is needed, and expect undefined while there is none.
   */
  getBranch(allowSnapshot?: true): BranchSnapshot | undefined;
  getBranch(allowSnapshot: false): Branch | undefined;
  getBranchConfig(allowSnapshot?: boolean): BranchConfig | undefined;
  getBranchLegalConfig(): LegalConfig | undefined;
  updateBranchLegalConfig(config: LegalConfig | undefined): void;
  getBranchLegalDocuments(): Record<string, LegalDocument> | undefined;
  getBranchProfileFields(): Record<string, ProfileField>;
  getSortedBranchProfileFields(): ProfileField[];
  isSystemBranchProfileField(field: Pick<ProfileField, 'slug'>): boolean;
  getWebURL(): string;
  getAppLinks(platform?: NativePlatform): AppDistribution['sections'];
  getCustomDownloadLink(platform?: NativePlatform): string | undefined;
  getRecommendedAppVersion(platform?: NativePlatform): string | undefined;
  getStoreLink(platform: NativePlatform): string | undefined;
  /**
   * Compares the parts of the version as numbers, so 4.10.0 is higher than 4.7.000. An equal or
   * lower recommendation is no update.
   */
  isUpdateAvailable(): boolean;
  getUpdateVersion(): string | undefined;
  hasSeenUpdateNotification(version: string | undefined): boolean;
  markUpdateNotificationSeen(version: string | undefined): void;
  getRedirectURL(url: string): string;
  hasABMDistributionEnabled(): boolean;
  getABMRedemptionLink(): string | undefined;

  getMenu(): MenuItem[] | undefined;
  /**
   * Waits for the menu to be loaded, whereas `getMenu` returns at once and may give undefined.
   */
  getMenuAsync(): Promise<MenuItem[] | undefined>;
  getMenuItem(id: string): MenuItem | undefined;
  getHomeMenuItem(): MenuItem | undefined;
  /**
   * While a request is running, further calls share a single one that follows it. If the request
   * fails, the promise still resolves, with the menu known so far.
   */
  refreshMenu(): DeferredPromise<MenuItem[] | undefined>;
  overwriteMenu(root: MenuItem): void;
  getPlugin(id: string): Plugin | undefined;
  getPlugins(): Plugin[] | undefined;
  hasPlugin(id: string): boolean;
  /** `withInstallations` false keeps the cached installations of the former list. */
  overwritePlugins(plugins: Plugin[], withInstallations?: boolean): void;
  getInstallation(id: string): Installation | undefined;
  updateInstallation(installation: Installation): void;
  /**
   * Takes the id or the whole installation.
   */
  removeInstallation(installation: string | Installation): void;
  resetInstallations(): void;

  isClient(): boolean;
  isAdminPanel(): boolean;
  isControlPanel(): boolean;
  isAccessPage(): boolean;
  isPrivilegedArea(): boolean;
  useHeaderRework(): boolean;
  getOnboardingConfig(): { views: OnboardingView[] } | undefined;
  getOnboardingView(id: string): OnboardingView | undefined;
  hasOnboardingConfig(): boolean;
}

declare global {
  // Merges into the global `We`, which gives `we.authMgr` its type without an import.
  interface We {
    authMgr: AuthMgr;
    /** The query parameters with which the page was opened. */
    urlParameters: Record<string, string>;
  }
}
