/** Resets the real session, flags and texts for a test. Call it first in the test, or in `beforeEach`. */
import './noNetwork';
import { vi } from 'vitest';
import type { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { growlStore } from '~/foundation/app/growlStore';
import type { Branch, User } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/cache/cacheMgr';
import '~/foundation/state/i18n';
import { queryClient } from '~/foundation/state/store/queryClient';
import { fakeNavigation } from './fakeNavigation';
import { buildBranch, buildUser } from './records';
import { setTexts, type TextLanguage } from './texts';

const phone = { mobile: true, compact: true, touch: true };
const devices = {
  desktop: { mobile: false, compact: false, touch: false, platform: 'web', native: false },
  phone: { ...phone, platform: 'android', native: false },
  androidApp: { ...phone, platform: 'android', native: 'android' },
  iosApp: { ...phone, platform: 'ios', native: 'ios' },
} satisfies Record<string, Partial<We>>;

export interface AppSetup {
  /** `null`: nobody is signed in. */
  user?: Partial<User> | null;
  branch?: Partial<Branch>;
  flags?: FeatureFlag[];
  device?: keyof typeof devices;
  language?: TextLanguage;
}

/** The default is a signed-in user on a desktop, without flags, in English. Returns the user and the mocks. */
export function setUpApp({
  user = {},
  branch,
  flags = [],
  device = 'desktop',
  language = 'en',
}: AppSetup = {}) {
  Object.assign(we, devices[device], { isPublic: false, getHomeLink: () => '/home' });
  setTexts(language);
  const navigation = fakeNavigation();
  const growl = vi.fn();
  growlStore.set({ show: growl });
  queryClient.clear();
  we.cacheMgr.cleanPosts();

  const config = { ...user?.config, flags: [...flags, ...(user?.config?.flags ?? [])] };
  const record = buildUser({ branch: buildBranch(branch), ...user, config });
  FlagMgr.setDeployedFlags(flags);
  authMgr._applySessionInfo(user && { sessionID: 'session1', csrfToken: 'csrf1', user: record });
  return { user: record, navigation, growl };
}
