/** One step of the sign-in as the page draws it: a view of the branch, or one made from what the backend asks for. */
import type { FormLink, OnboardingView } from '~/foundation/server/records';

export interface SignInView extends Pick<OnboardingView, 'displayName' | 'configKey' | 'localization'> {
  id: string;
  type: OnboardingView['type'];
  display?: OnboardingView['display'];
  /** By the name of the action. */
  links: Record<string, FormLink>;
  recovery?: OnboardingView['recovery'];
  /** The views that the link back returns to. */
  previousViews?: SignInView[];
  /** Stands in place of the links' forms. */
  form?: HTMLElement;
  /** The session under which the step is taken. */
  sessionID?: string;
}

/** Values for the fields of each view. */
export type ViewParams = Record<string, Record<string, string | undefined> | undefined>;

/** What a view sends, by field. */
export type SubmittedValues = Record<string, string | null | undefined>;

/** The branch's views of the sign-in, in their order. */
export const getConfiguredViews = (): SignInView[] =>
  (we.authMgr.getOnboardingConfig()?.views ?? []) as SignInView[];
