/** A step of the sign-in: a view configured by the branch, or one created for data that the backend requires. */
import type { FormLink, OnboardingView } from '~/foundation/server/records';

export interface SignInView extends Pick<OnboardingView, 'displayName' | 'configKey' | 'localization'> {
  id: string;
  type: OnboardingView['type'];
  display?: OnboardingView['display'];
  /** Keyed by action name. */
  links: Record<string, FormLink>;
  recovery?: OnboardingView['recovery'];
  /** The views to which the back link returns. */
  previousViews?: SignInView[];
  /** Replaces the forms of the links. */
  form?: HTMLElement;
  /** Set if the view follows the sign-in. */
  isStep?: boolean;
  /** The session to which the step belongs. */
  sessionID?: string;
}

/** Values for the fields of each view. */
export type ViewParams = Record<string, Record<string, string | undefined> | undefined>;

/** The submitted values of a view, by field. */
export type SubmittedValues = Record<string, string | null | undefined>;

/** The branch's sign-in views in display order. */
export const getConfiguredViews = (): SignInView[] =>
  (we.authMgr.getOnboardingConfig()?.views ?? []) as SignInView[];
