/** The records of the company: the branch, the sign-in and legal configuration, and app.json. */
import type {
  AppConfig,
  Branch,
  FormField,
  FormLink,
  LegalConfig,
  OnboardingView,
  SignInInfo,
  SsoConfig,
} from '../../src/foundation/server/records';
import { APP_ORIGIN, HERE, link, MEDIA_ORIGIN } from '../http/links';
import { SIMPLE_CODE_LOGIN } from '../rules/accounts';
import type { DemoState, Person } from '../state';
import { spaceLinks } from './spaces';

export const PUBLIC_TOKEN = 'kvor-public-area';
export const BACKEND_VERSION = '4.7.0';

/**
 * The flags and the two switches come from the settings at the time of the call, so a change while
 * the demo runs shows in the next record. The links are only added for an admin; without a reader
 * they are left out.
 */
export function branchRecord(state: DemoState, reader?: Person): Branch {
  const { config, ...branch } = state.branch;
  return {
    ...branch,
    whitelabel: { secureCdnURL: MEDIA_ORIGIN },
    config: {
      ...config,
      flags: state.settings.flags,
      signupGroupsActive: state.settings.signupGroups,
      tutorialActive: state.settings.tutorial,
    },
    ...(reader?.role === 'admin' && { links: spaceLinks(branch.id) }),
  };
}

/**
 * The setting only switches the confirmation. The documents are listed in either case, and the
 * names in braces are sent as they stand, not filled in here.
 */
export function legalConfig(state: DemoState): LegalConfig {
  return {
    items: state.legal,
    confirmation: {
      enabled: state.settings.legalConfirmation,
      localization: {
        en_US: { content: 'I accept the {terms} and have read the {privacy}' },
        de_DE: { content: 'Ich akzeptiere die {terms} und kenne die {privacy}' },
      },
    },
  };
}

/**
 * The key has to match the configKey of the "sso" view below, which refers to this entry.
 */
const ssoConfig = (state: DemoState): { [key: string]: SsoConfig } => ({
  kvor: { id: 'kvor', type: 'OpenID', name: 'K-VOR', forced: state.settings.forcedSso },
});

/**
 * With onboarding set to false the key is missing altogether, which differs from an empty list:
 * that one is truthy and gives an onboarding without views. Ids that match no view have no effect.
 */
export function signInInfo(state: DemoState): SignInInfo {
  const { onboarding } = state.settings;
  return {
    ...(onboarding && { onboarding: { views: VIEWS.filter(view => onboarding.includes(view.id)) } }),
    legal: legalConfig(state),
    ssoConfig: ssoConfig(state),
  };
}

/**
 * The English placeholder is derived from the title: "Username or email address" becomes "Your
 * username or email address". The German one repeats the title, as lower case would be wrong for
 * German nouns.
 */
const required = (id: string, format: FormField['format'], title: string, titleDe: string): FormField => ({
  id,
  format,
  required: true,
  localization: {
    en_US: { title, placeholder: `Your ${title.toLowerCase()}` },
    de_DE: { title: titleDe, placeholder: titleDe },
  },
});

/** Without texts, so that the app uses its own for the field. */
const plain = (id: string, format: FormField['format'], isRequired = true): FormField => ({
  id,
  format,
  ...(isRequired && { required: true }),
});

/**
 * Describes the same fields twice, as parameters of the link and as a form to display, so both
 * stem from one list and cannot diverge. Boolean turns a missing mark into false: the recovery
 * form gives identifier { required: true } and recoveryCode { required: false }.
 */
function submit(path: string, form: FormField[]): FormLink {
  const parameters = Object.fromEntries(form.map(field => [field.id, { required: Boolean(field.required) }]));
  return { ...link('POST', path, parameters), form };
}

/**
 * Built once when the module loads, so the helpers `required` and `plain` must be defined above
 * it. The ids are those used in the onboarding setting. In the recovery form the code is optional
 * because the same endpoint is called twice, first to request a code and then with it. The secret
 * of the "bonding" view is optional too, so that form can be submitted with the email address
 * alone.
 */
const VIEWS: OnboardingView[] = [
  {
    id: 'signin',
    type: 'form',
    display: 'embedded',
    links: {
      submit: submit('/api/sessions', [
        required('identifier', 'text', 'Username or email address', 'Benutzername oder E-Mail-Adresse'),
        required('secret', 'password', 'Password', 'Passwort'),
      ]),
    },
    recovery: {
      id: 'email',
      type: 'form',
      links: {
        submit: submit('/api/recoveries', [
          plain('identifier', 'email'),
          plain('recoveryCode', 'text', false),
        ]),
      },
    },
  },
  {
    id: 'sso',
    type: 'sso',
    display: 'embedded',
    configKey: 'kvor',
    displayName: 'K-VOR',
    links: { start: { href: `${HERE}/auth/openid/kvor` } },
  },
  {
    id: 'accesscode',
    type: 'form',
    display: 'page',
    localization: {
      en_US: { label: 'Register with access code' },
      de_DE: { label: 'Mit Zugangscode registrieren' },
    },
    links: { submit: submit('/api/sessions', [plain('slug', 'text'), plain('secret', 'text')]) },
  },
  {
    id: 'bonding',
    type: 'form',
    display: 'page',
    localization: {
      en_US: { label: 'Register with company email address' },
      de_DE: { label: 'Mit Firmen-E-Mail-Adresse registrieren' },
    },
    links: {
      submit: submit('/api/sessions', [plain('emails/primary', 'email'), plain('secret', 'text', false)]),
    },
  },
];

/** The content of app.json, which the app loads before all other requests. */
export function appConfig(state: DemoState): AppConfig {
  // Called without a reader, since nobody is signed in when the app loads this. The fields are
  // picked by name, so anything added to the branch record stays out of app.json until it is
  // listed here as well. The public token is only included while the public area is switched on.
  const { id, slug, name, colors, config, whitelabel } = branchRecord(state);
  return {
    appSlug: 'k-vor',
    appTitle: { en_US: 'K-VOR', de_DE: 'K-VOR' },
    branchSlug: slug,
    branchSnapshot: { id, slug, name, colors, config, whitelabel },
    system: {
      baseURL: HERE,
      webURLs: { default: APP_ORIGIN, merla: `${HERE}/demo/merla` },
      type: 'test',
      region: 'eu',
      systemSlug: 'demo',
    },
    distConfig: { type: 'web', storeLinks: [] },
    ssoConfig: ssoConfig(state),
    ...(state.settings.publicArea && { publicArea: { apiToken: PUBLIC_TOKEN } }),
    options: { simpleCodeLogin: SIMPLE_CODE_LOGIN, useInformalLanguage: true },
  };
}
