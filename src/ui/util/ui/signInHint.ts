/** The sign-in button of the public area, and whether sign-in views have to submit a real form. */

import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { setMarkup } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { sanitize } from './html';

/** The members of both sign-in pages that this module uses. */
interface SignInPage {
  canSubmitWithoutShow(): boolean;
  submitWithoutShow(event?: Event): unknown;
  show(): unknown;
}

async function loadSignInPage(): Promise<SignInPage> {
  const { loadSignIn } = await import('~/signin/loadSignIn');
  return loadSignIn();
}

/** Opens the sign-in from the public area. If single sign-on is the only way, it starts at once. */
export function onClickPublicAreaLoginHint(event?: Event) {
  zura.loadJS(loadSignInPage()).done(([page]) => {
    if (page.canSubmitWithoutShow()) page.submitWithoutShow(event);
    else if (we.mobile || !we.isPublic) NavigationMgr.goTo('/login');
    else page.show();
  });
}

export function getPublicLoginHint({ buttonClass = 'positive' } = {}): HTMLElement {
  const hint = document.createElement('div');
  hint.className = 'public-login-hint';
  const description = document.createElement('p');
  description.className = 'description';
  setMarkup(description, sanitize(we.i18n.get('feed.public.login', we.i18n.get('app.title'))));
  const button = document.createElement('button');
  button.type = 'button';
  button.className = buttonClass;
  button.textContent = we.i18n.get('feed.public.login.button');
  button.addEventListener('click', onClickPublicAreaLoginHint);
  hint.append(description, button);
  return hint;
}

type EnteredData = Record<string, unknown>;

const hasIdentifier = (name: string) => (data: EnteredData) =>
  !!(data[name] as { identifier?: unknown } | undefined)?.identifier;
const always = () => true;

/** The views after which the server may set a session cookie, and the data that must have been entered. */
const cookieViews: Record<string, (data: EnteredData) => boolean> = {
  'access-code': always,
  accesscode: always,
  signin: always,
  recovery_code: always,
  recovery_mixed: hasIdentifier('recovery_mixed'),
  recovery_email: hasIdentifier('recovery_email'),
  bonding: data => !!(data.bonding as EnteredData | undefined)?.['emails/primary'],
};

/** Whether the view has to submit a real form, so that the server can set a session cookie. */
export function useCookieHandlingForView(view?: { id?: string } | null, data?: EnteredData | null): boolean {
  if (!view?.id || we.platform === 'android' || !FlagMgr.has(FeatureFlag.USE_SESSION_COOKIE)) return false;
  return Object.hasOwn(cookieViews, view.id) && cookieViews[view.id](data ?? {});
}
