/**
 * The current session, in memory and in the browser's storage. It either has no user, waits for a sign-in step, or is
 * a full session with its user.
 */
import { App } from '../../app/App';
import { LocalStore } from '../../state/storage/LocalStore';
import type { Branch, LegalConfig, SessionInfo, SignInInfo, User } from '../records';
import { events } from './events';
import { setLocations } from './setLocations';

export interface HeldSession extends Partial<SessionInfo> {
  /** A sign-in step is still open, or only the session's id is known so far. */
  pending?: boolean;
}

const storageKey = 'sessionInfo';

export const state: {
  session?: HeldSession;
  /** The full session that a pending one has replaced. */
  setAside?: HeldSession;
  csrfToken?: string;
  /** The branch's sign-in configuration, from the last response that included it. */
  signIn?: SignInInfo;
  /** A response that was not applied has announced an onboarding configuration. */
  onboardingAnnounced: boolean;
  legal?: LegalConfig;
  /** The user has signed out, and the page is about to reload. */
  hasEnded?: boolean;
} = { onboardingAnnounced: false };

export const getUser = (): User | undefined => state.session?.user;

/** The branch from the session of the user or the public area. */
export const liveBranch = (): Branch | undefined => getUser()?.branch ?? state.session?.token?.branch;

/** Also true while only the id of the session is known. */
export const hasUser = () => !!(state.session?.user || state.session?.sessionID);

export const readStoredSession = () => LocalStore.getItem<HeldSession>(storageKey) ?? undefined;

/**
 * Replaces the current session, stores it for the next start and notifies listeners of what has changed.
 * `beforeNotify` runs before them.
 */
export function hold(session: HeldSession | undefined, beforeNotify?: () => void) {
  const user = getUser();
  const branch = liveBranch();
  const formerID = state.session?.sessionID;
  state.session = session;
  App.whitelabelConfig = (liveBranch() ?? App.appConfig.branchSnapshot)?.whitelabel;
  store(session, formerID);
  const { location } = session?.user ?? {};
  setLocations(location ? [location] : []);
  beforeNotify?.();
  announceChanges(user, branch);
}

/** Tabs share the storage: a session stored by another tab is only replaced by a new sign-in. */
function store(session: HeldSession | undefined, formerID: string | undefined) {
  if (state.hasEnded) return;
  const id = session?.sessionID;
  const storedID = readStoredSession()?.sessionID;
  const isNewSignIn = !!id && id !== formerID;
  if (storedID && storedID !== formerID && !isNewSignIn) return;
  const isStored = LocalStore.setItem(storageKey, hasUser() || session?.token ? session : null);
  if (!isStored && isNewSignIn && id !== storedID) LocalStore.warnAboutRefusal();
}

/**
 * Applies the sign-in page, legal documents and single sign-on of the branch, which signed-out visitors get as well.
 */
export function applySignInInfo(signIn: SignInInfo) {
  state.signIn = signIn;
  if (signIn.legal) state.legal = signIn.legal;
  App.ssoConfig = signIn.ssoConfig;
}

export const differs = (a: unknown, b: unknown) => a !== b && JSON.stringify(a) !== JSON.stringify(b);

/** Slugs of the profile fields that every branch has. */
export const systemProfileFields = [
  'avatar',
  'firstName',
  'lastName',
  'position',
  'department',
  'location',
  'phoneNumber',
  'publicEmailAddress',
];
const systemValues = (user: User | undefined) => systemProfileFields.map(slug => user?.profile?.[slug]);

function announceChanges(oldUser: User | undefined, oldBranch: Branch | undefined) {
  const user = getUser();
  const branch = liveBranch();
  const oldConfig = oldBranch?.config;
  const config = branch?.config;

  if (differs(oldBranch, branch)) events.emit('branchChanged');
  if (differs(oldConfig, config)) events.emit('branchConfigChanged');
  const locales = (of: typeof config) => [of?.availableLocales, of?.defaultLocale];
  if (config && differs(locales(oldConfig), locales(config))) events.emit('branchLocalesChanged', config);

  if (oldUser?.config?.locale !== user?.config?.locale) events.emit('userLocaleChanged');
  const settings = user?.config?.notificationSettings;
  if (settings && differs(oldUser?.config?.notificationSettings, settings))
    events.emit('notificationSettingsChanged', settings);
  if (user && oldUser && differs(systemValues(oldUser), systemValues(user)))
    events.emit('userSystemProfileFieldChanged', user);
}
