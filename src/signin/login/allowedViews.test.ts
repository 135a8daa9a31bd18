/*
 * Runs `getAllowedViews` once for each row of a table of branch settings and compares the names it
 * returns, joined by spaces, so that the order counts as well as the choice. Each run first
 * overwrites members of the global `we` and makes `App.getWhitelabelOption` return the row's
 * `disabled` value, whichever option is asked for.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { getAllowedViews } from './allowedViews';

afterEach(() => vi.restoreAllMocks());

const forcedSSO = { type: 'OpenID', alternativeReviewerLogin: true };
const rework = 'preview_signin_rework';

test.each([
  ['everything', {}, 'signup signup_email signup_email_verify signup_code signup_profile login login_reset'],
  ['no registration', { disabled: true }, 'login login_reset'],
  ['no mails', { disabled: ['email'] }, 'signup_code signup_profile login login_reset'],
  ['no codes', { disabled: ['code'] }, 'signup_email signup_email_verify signup_profile login login_reset'],
  ['a forced single sign-on', { forcedSSO }, 'sso'],
  ['the same in the iOS shell, for reviewers', { forcedSSO, native: 'ios' }, 'sso login'],
  ['identifiers', { flags: [rework] }, 'signin change_password recover'],
  ['identifiers by mail', { flags: [rework, `${rework}_email`] }, 'signin change_password login_reset'],
  ['access codes alone', { flags: ['preview_simple_code_login'] }, 'simple_code signup_profile login'],
] as [
  string,
  { disabled?: true | 'email'[]; forcedSSO?: object; native?: string; flags?: string[] },
  string,
][])(
  'available sign-in views of a branch with %s',
  (_name, { disabled, forcedSSO: getForcedSSO, native, flags = [] }, views) => {
    // `we` outlives a test, as restoring mocks does not touch it. A row without `native` therefore
    // assigns undefined, which clears the `ios` of the row before.
    Object.assign(we, {
      native,
      api: { getForcedSSO: () => getForcedSSO },
      authMgr: { hasFlag: (flag: string) => flags.includes(flag) },
    });
    vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(disabled);
    expect(getAllowedViews().join(' ')).toBe(views);
  },
);
