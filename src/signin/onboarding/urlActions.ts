/** URLs can open a step of the sign-in and prefill it. */
export type URLParameters = Record<string, string | undefined>;

interface URLAction {
  view: string;
  /** Returns the values to prefill, or undefined if the URL lacks a required one. */
  getValues?(parameters: URLParameters): URLParameters | undefined;
}

export const urlActions: Record<string, URLAction | undefined> = {
  signin: {
    view: 'signin',
    getValues: ({ identifier, password }) =>
      identifier && password
        ? { username: identifier, identifier, 'emails/primary': identifier, secret: password }
        : undefined,
  },
  recovery: {
    view: 'signin',
    getValues: ({ identifier, recoveryCode }) => ({ identifier, recoveryCode }),
  },
  'use-invitation': {
    view: 'accesscode',
    getValues: ({ company, code }) => (company && code ? { slug: company, secret: code } : undefined),
  },
  'verify-email': {
    view: 'bonding',
    getValues: ({ email, code }) => ({ 'emails/primary': email, secret: code }),
  },
  'restart-SSO': { view: 'sso' },
};
