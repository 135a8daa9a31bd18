/** Which front end the page runs as, and its way of signing in. */
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import type { OnboardingView, SignInInfo } from '../records';
import { hasFlag } from './rights';
import { state } from './state';

export const isClient = (): boolean => we.component === 'client';
export const isAdminPanel = (): boolean => we.component === 'admin';
export const isControlPanel = (): boolean => we.component === 'control';
export const isAccessPage = (): boolean => we.component === 'access';
export const isPrivilegedArea = (): boolean => isAdminPanel() || isControlPanel();

export const useHeaderRework = (): boolean => !App.isMobile || hasFlag(FeatureFlag.ACCESSIBILITY_HEADER);

/** The branch's own sign-in; if undefined, the app's own login page is used. */
export const getOnboardingConfig = (): SignInInfo['onboarding'] => state.signIn?.onboarding;
export const getOnboardingView = (id: string): OnboardingView | undefined =>
  getOnboardingConfig()?.views.find(view => view.id === id);
export const hasOnboardingConfig = (): boolean => !!getOnboardingConfig() || state.onboardingAnnounced;
export function setHasOnboardingConfig() {
  state.onboardingAnnounced = true;
}
