/** Determines the views that the branch offers, each time the page opens. */
import { App } from '~/foundation/app/App';
import type { ViewName } from './LoginView';
import { loginFlags } from './loginFlags';

/** In display order; the page opens with the first one. */
export function getAllowedViews(forcedView?: ViewName): ViewName[] {
  if (forcedView) return [forcedView];
  const { isReworked, completesProfile, resetsByMail, usesSimpleCode } = loginFlags;
  const forcedSSO = we.api.getForcedSSO();
  // Comes before the flags, so a forced sign-on hides even the reworked views. A type other than
  // these two is ignored, and the checks below decide.
  if (forcedSSO && ['OpenID', 'SAML'].includes(forcedSSO.type))
    return pick({
      sso: true,
      login: we.native === 'ios' && forcedSSO.alternativeReviewerLogin,
      complete_profile: completesProfile,
    });
  if (isReworked)
    return pick({
      signin: true,
      change_password: true,
      login_reset: resetsByMail,
      recover: !resetsByMail,
      complete_profile: completesProfile,
    });
  if (usesSimpleCode)
    return pick({
      simple_code: true,
      signup_profile: !App.getWhitelabelOption('simpleCodeLogin'),
      login: true,
    });
  return [...getSignupViews(), 'login', 'login_reset'];
}

function getSignupViews(): ViewName[] {
  const option = App.getWhitelabelOption('disableSignupView');
  // `true` switches off both kinds, an array the kinds it lists, and a missing option none. With
  // ['email'], `email` is false and `code` true, which leaves `signup_code` and `signup_profile`.
  const isOffered = (kind: 'email' | 'code') => (Array.isArray(option) ? !option.includes(kind) : !option);
  const email = isOffered('email');
  const code = isOffered('code');
  return pick({
    signup: email && code,
    signup_email: email,
    signup_email_verify: email,
    signup_code: code,
    signup_profile: code || email,
  });
}

/**
 * Keeps the names with a truthy value in the order in which the caller wrote them, so moving a
 * line in a literal above can change the page's first view.
 */
const pick = (views: { [name in ViewName]?: boolean }) =>
  (Object.keys(views) as ViewName[]).filter(name => views[name]);
