/**
 * The session in force, in memory and in the browser's storage. It is either nobody's, waiting for a step of the
 * sign-in, or a full one with its user.
 */
import { App } from '../../app/App';
import { LocalStore } from '../../state/storage/LocalStore';
import type { Branch, LegalConfig, SessionInfo, SignInInfo, User } from '../records';
import { events } from './events';
import { setLocations } from './setLocations';

export interface HeldSession extends Partial<SessionInfo> {
  /** A step of the sign-in is still open, or only the id is known so far. */
  pending?: boolean;
}

const storageKey = 'sessionInfo';

export const state: {
  session?: HeldSession;
  /** The full session that a pending one has taken the place of. */
  setAside?: HeldSession;
  csrfToken?: string;
  /** How the branch lets people in, from the last response that said it. */
  signIn?: SignInInfo;
  /** A response that was not taken over has announced an onboarding configuration. */
  onboardingAnnounced: boolean;
  legal?: LegalConfig;
} = { onboardingAnnounced: false };

export const getUser = (): User | undefined => state.session?.user;

/** The branch as the session knows it, of the user or of the public area. */
export const liveBranch = (): Branch | undefined => getUser()?.branch ?? state.session?.token?.branch;

/** Also true while only the id of the session is known. */
export const hasUser = () => !!(state.session?.user || state.session?.sessionID);

export const readStoredSession = () => LocalStore.getItem<HeldSession>(storageKey) ?? undefined;

/**
 * Puts another session in force, keeps it for the next start, and tells who listens what is different now;
 * `beforeNotify` is the place for what else follows from the session.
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

/** Tabs share the storage: a session that another tab has stored gives way only to a new sign-in. */
function store(session: HeldSession | undefined, formerID: string | undefined) {
  const id = session?.sessionID;
  const storedID = readStoredSession()?.sessionID;
  const isNewSignIn = !!id && id !== formerID;
  if (storedID && storedID !== formerID && !isNewSignIn) return;
  const isStored = LocalStore.setItem(storageKey, hasUser() || session?.token ? session : null);
  if (!isStored && isNewSignIn && id !== storedID) LocalStore.warnAboutRefusal();
}

/** The sign-in page, legal documents and single sign-on that the branch offers, also to people signed out. */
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
