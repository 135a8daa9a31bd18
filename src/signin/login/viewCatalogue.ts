/** All views with which the login page can open: their texts, fields and buttons. */
import { App } from '~/foundation/app/App';
import type { SsoConfig } from '~/foundation/server/records';
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { toPlainText } from '~/ui/util/text/plainText';
import { SSOForm } from '../sso/SSOForm';
import type { ButtonDescriptor, FieldDescriptor, LoginActions, LoginView, ViewName } from './LoginView';
import { loginFlags } from './loginFlags';
import { renderButton } from './renderView';

const noCorrections = {
  autocomplete: 'off',
  autocorrect: 'off',
  autocapitalize: 'off',
  spellcheck: 'false',
} as const;

/** Adds title and placeholder from the text keys that start with `key`. */
const titled = (key: string, field: FieldDescriptor): FieldDescriptor => ({
  title: we.i18n.get(`${key}.title`),
  placeholder: we.i18n.get(`${key}.placeholder`),
  ...field,
});

const emailField = (key = 'login.email'): FieldDescriptor => ({
  type: 'email',
  placeholder: we.i18n.get(`${key}.placeholder`),
  autocomplete: 'email',
});

const codeField = (key: string): FieldDescriptor => ({
  type: 'text',
  placeholder: we.i18n.get(`${key}.placeholder`),
  ...noCorrections,
});

/**
 * The catalogue hands over methods such as `page._submitSignin` detached from `page`, so they have
 * to work without being called on it.
 */
const submit = (key: TextKey, action: ButtonDescriptor['action']): ButtonDescriptor => ({
  type: 'submit',
  text: we.i18n.get(key),
  action,
});

/** Creates a link to another view. */
const link = (page: LoginActions, key: TextKey, view: ViewName, cssClass?: string): ButtonDescriptor => ({
  asLink: true,
  text: we.i18n.get(key),
  cssClass,
  action: event => page.showView(view, event),
});

/**
 * Read when a view is created, so the terms have to be known by then. Without them the form gets
 * no opener.
 */
const getOpener = (page: LoginActions) => (page.termsConfirmation ? page._showTermsConfirmation : undefined);

/**
 * Such a view brings its finished element as `form` instead of fields and buttons. A missing
 * configuration is accepted here, as spreading undefined adds nothing.
 */
function createSSOView(page: LoginActions, config: SsoConfig | undefined, isLink = false): LoginView {
  const form = new SSOForm({ ...config, name: toPlainText(config?.name) }, getOpener(page), isLink);
  return { form: form.getWidget(), submitAction: form.submit, restartAction: form.restart };
}

/** In display order. */
export const viewCatalogue: { [name in ViewName]?: (page: LoginActions) => LoginView } = {
  sso: page => {
    const view = createSSOView(page, we.api.getForcedSSO());
    // The view has no `buttons`, so the link is put straight into the finished form.
    // getAllowedViews offers `login` beside `sso` just in the iOS app with
    // `alternativeReviewerLogin`.
    if (page.allows('login')) renderButton(link(page, 'login.sso.alternate', 'login'), view.form);
    return view;
  },

  signin: page => {
    // The two can differ: with `completesProfile` but not `usesEmail`, the identifier is a plain
    // text field, yet the reset goes by e-mail. The reset link makes the same choice between
    // `login_reset` and `recover` as getAllowedViews, so the two have to change together.
    const { usesEmail, resetsByMail } = loginFlags;
    return {
      text: we.i18n.get('signin.hint'),
      inputs: {
        identifier: usesEmail
          ? titled('signin.identifier.email', { type: 'email', autocomplete: 'username' })
          : titled('signin.identifier', { type: 'text', ...noCorrections }),
        secret: titled('signin.secret', {
          type: 'password',
          revealable: true,
          autocomplete: 'current-password',
        }),
      },
      buttons: [
        link(page, 'signin.reset', resetsByMail ? 'login_reset' : 'recover', 'reset-link'),
        submit('signin.submit', page._submitSignin),
      ],
      ssoViews: we.api
        .getSSOConfigs()
        .filter(({ forced }) => !forced)
        .map(config => createSSOView(page, config, true)),
    };
  },

  // The field's name matters: prefill looks for `recoveryCode` and empties it whenever this view
  // is prefilled. The identifier can be carried over from the view before.
  recover: page => ({
    text: we.i18n.get('recover.hint'),
    inputs: {
      identifier: titled('recover.identifier', { type: 'text', ...noCorrections }),
      recoveryCode: titled('recover.recovery-code', {
        type: 'password',
        revealable: true,
        autocomplete: 'one-time-code',
      }),
    },
    buttons: [
      submit('recover.submit', page._submitRecover),
      link(page, 'recover.back', 'signin', 'signin-link'),
    ],
  }),

  change_password: page => {
    const isFirst = we.authMgr.hasUser() && !we.authMgr.hasCredentials();
    // Read and cleared at once, so creating this view uses up the mark. The explanation is gone
    // when the view is created again, unless the mark has been set anew.
    const isEnforced = LocalStore.getItem('enforce-change-password');
    LocalStore.setItem('enforce-change-password', null);
    return {
      text: we.i18n.get(isFirst ? 'recover.password.hint.forced' : 'recover.password.hint'),
      description: isEnforced ? we.i18n.get('recover.password.description') : undefined,
      inputs: {
        password: titled('recover.password', {
          type: 'password',
          revealable: true,
          autocomplete: 'new-password',
        }),
      },
      buttons: [submit('recover.password.submit', page._submitChangePassword), page.createStepExit()],
    };
  },

  // Where `login` is not allowed the second entry is false, and renderView skips it. Other views
  // below use the same pattern.
  simple_code: page => ({
    text: we.i18n.get('signup.simplecode.hint'),
    inputs: { code: codeField('signup.simplecode') },
    buttons: [
      submit('signup.simplecode.submit', page._submitSimpleCodeLogin),
      page.allows('login') && link(page, 'login.simplecode.alternate', 'login'),
    ],
  }),

  signup: page => ({
    text: we.i18n.get('signup.choose'),
    buttons: [
      { text: we.i18n.get('signup.email'), action: event => page.showView('signup_email', event) },
      { text: we.i18n.get('signup.code'), action: event => page.showView('signup_code', event) },
    ],
  }),

  signup_email: page => ({
    inputs: { email: emailField() },
    buttons: [
      submit('signup.email.email.submit', page._submitSignupEmail),
      page.allows('signup_code') && link(page, 'signup.email.switch', 'signup_code'),
    ],
  }),

  // The address is for display: while it is read-only, prefill replaces it with the stored
  // `login_email`. The Tab key goes straight to the code.
  signup_email_verify: page => ({
    inputs: {
      email: { ...emailField(), readonly: true, tabindex: '-1' },
      code: codeField('signup.email.code'),
    },
    buttons: [submit('signup.email.code.submit', page._submitVerify)],
  }),

  // The handle is preset with the branch's own. In a whitelabel app renderField hides the field,
  // and this value is what the form then holds.
  signup_code: page => ({
    inputs: {
      handle: { ...codeField('signup.code.handle'), value: App.branchSlug },
      code: codeField('signup.code.code'),
    },
    buttons: [
      submit('signup.code.submit', page._submitBranchCode),
      page.allows('signup_email') && link(page, 'signup.code.switch', 'signup_email'),
    ],
  }),

  signup_profile: page => {
    // Fixed when the view is created. The submit action passes this value on, even if the page's
    // terms change later.
    const confirmsTerms = !!page.termsConfirmation;
    // The text key and the field name may differ, as with `pw` and `password`. prefill relies on
    // the names `firstname`, `lastname` and `email`.
    const field = (key: string, type: FieldDescriptor['type'], autocomplete: string): FieldDescriptor => ({
      type,
      placeholder: we.i18n.get(`signup.profile.${key}.placeholder`),
      autocomplete,
    });
    return {
      inputs: {
        firstname: field('firstname', 'person', 'given-name'),
        lastname: field('lastname', 'text', 'family-name'),
        email: field('email', 'email', 'email'),
        password: field('pw', 'password', 'new-password'),
      },
      buttons: [
        submit('signup.profile.submit', event => page._submitProfile(confirmsTerms, event)),
        // For people whose address is known already. Elsewhere the tabs lead there.
        page.allows('simple_code') && link(page, 'login.simplecode.alternate', 'login'),
      ],
    };
  },

  login_reset: page => {
    // Both flags are needed, as the reworked page has `recover` in place of this view unless
    // passwords are reset by e-mail.
    const isReworked = loginFlags.isReworked && loginFlags.resetsByMail;
    // With sign-up views on offer there is no link back to `login`. A branch with registration
    // disabled has just `login` and `login_reset`, so this is false and the link appears.
    const hasChooser = page.allows('signup_email') || page.allows('signup_code');
    return {
      text: isReworked ? we.i18n.get('signin.reset.hint') : undefined,
      inputs: {
        email: isReworked
          ? titled('signin.reset.identifier.email', { type: 'email', autocomplete: 'email' })
          : emailField(),
      },
      buttons: [
        submit('login.reset.submit', page._submitReset),
        isReworked
          ? link(page, 'signin.reset.back', 'signin', 'signin-link')
          : !hasChooser && link(page, 'login.reset.done.back', 'login', 'signin-link'),
      ],
    };
  },

  // `username` replaces the helper's `email`, so that password managers pair the address with the
  // password.
  login: page => ({
    inputs: {
      email: { ...emailField(), autocomplete: 'username' },
      password: {
        type: 'password',
        placeholder: we.i18n.get('login.pw.placeholder'),
        autocomplete: 'current-password',
      },
    },
    buttons: getLoginButtons(page),
  }),
};

/**
 * getAllowedViews offers `sso`, `simple_code` or neither beside `login`. In the first two cases it
 * leaves out `login_reset`, so the second entry leads back to the other way of signing in.
 * Otherwise the reset link stands before the button.
 */
function getLoginButtons(page: LoginActions): ButtonDescriptor[] {
  const button = submit('login.submit', page._submitLogin);
  if (page.allows('sso')) return [button, link(page, 'login.sso.back', 'sso')];
  if (page.allows('simple_code')) return [button, link(page, 'login.simplecode.back', 'simple_code')];
  return [link(page, 'login.reset', 'login_reset', 'reset-link'), button];
}
