// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { api } from '~/foundation/server/api';
import type { LinkParameter } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import { i18n } from '~/foundation/state/i18n';
import texts from '../../../resources/signin.json';
import { signin } from '.';
import type { SignInView } from './SignInView';

// The outlines below compare English texts, so the real resource file is loaded instead of made-up
// labels.
for (const [key, { en }] of Object.entries(texts)) i18n.set(key, en);

/**
 * Every field starts as required text. A test that needs another format changes the returned
 * objects before it opens the page.
 */
const form = (...ids: string[]) => ({
  submit: {
    href: 'https://backend.example/api/step',
    form: ids.map(id => ({ id, format: 'text' as const, required: true })),
  },
});
/**
 * `more` is spread last, so a test can replace any default, such as `display: 'page'` for a view
 * that is reached through a link.
 */
const view = (id: string, more: Partial<SignInView> = {}): SignInView => ({
  id,
  type: 'form',
  display: 'embedded',
  links: form('identifier'),
  ...more,
});
/**
 * `links` replaces the default as a whole and is not merged with it, so this view has a start link
 * but no input fields.
 */
const sso = (more: Partial<SignInView> = {}) =>
  view('sso', { type: 'sso', links: { start: { href: '/auth' } }, ...more });

const call = vi.spyOn(api, 'call');

/** The page with these views of the branch. */
function open(views: SignInView[]) {
  // The sign-in is one shared instance. `SignInFrame.dispose` drops the old widget and also resets
  // `renderAsPage`, so the flag must be set after it and before `getWidget` builds the page.
  authMgr._applySessionInfo({ app: { onboarding: { views } } } as never);
  signin.dispose();
  signin.renderAsPage = true;
  document.body.replaceChildren(signin.getWidget());
}
/**
 * `:is()` keeps the whole comma-separated list inside the container; without it, only the first
 * alternative would be limited to it. Matches come in document order, so the result reads like an
 * outline from top to bottom.
 */
const read = (selector = '.view-headline, hr, .type-uncollapse, .back-link') =>
  [...document.querySelectorAll(`.signin-view-container :is(${selector})`)].map(
    ({ textContent }) => textContent,
  );
/**
 * A missing element is skipped silently, and the mistake shows up only in the next expectation.
 */
const click = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();

beforeEach(() => {
  localStorage.clear();
  // The promise never settles, so requests stay pending and no answer changes the page. The reset
  // also removes the rejecting implementation that the last tests install.
  call.mockReset().mockImplementation(() => new Deferred<never, never>().promise());
});

// The provider's name passes through both conversions: 'Tom & <b>Co</b>' loses its tags, is
// escaped for the markup text, and comes out as 'Tom & Co' again.
test.each<[string, SignInView[], string[]]>([
  ['no headline for the access page alone', [view('access')], []],
  ['a provider without a name', [sso()], ['Sign in with Single Sign-On']],
  ['a provider', [sso({ displayName: 'Tom & <b>Co</b>' })], ['Sign in with Tom & Co']],
  ['several views', [view('signin'), sso(), view('bonding')], ['Sign in', 'or', 'or']],
])('%s', (_name, views, outline) => {
  open(views);
  expect(read()).toEqual(outline);
});

test('a view on its own page has a link back to the previous views', () => {
  const recovery: SignInView['recovery'] = { id: 'code', type: 'form', links: form('identifier') };
  open([view('accesscode'), view('signin', { display: 'page', recovery })]);
  const list = ['Sign in', 'or', 'Sign in with credentials'];
  expect(read()).toEqual(list);
  click('[data-view-link=signin]');
  expect(read()).toEqual(['Sign in', 'Forgot password?', 'Sign in using different method?']);
  click('.recovery');
  // Only one view precedes the recovery, so the link back carries that view's label with a
  // question mark. One step earlier, two views preceded and the general text was used.
  expect(read()).toEqual(['Reset password', 'Sign in with credentials?']);
  click('.back-link');
  click('.back-link');
  expect(read()).toEqual(list);
});

// The names are deliberately out of order: the page arranges the fields itself instead of
// following the backend. A password alone gets its own headline and button.
test.each([
  [['secret'], ['Set new password', 'Password', 'Set password']],
  [
    ['secret', 'phone', 'emails/primary', 'team', 'firstName'],
    ['Complete profile', 'First name', 'Email address', 'team', 'phone', 'Password', 'Complete sign in'],
  ],
])('shows the fields that the backend requires: %j', (names, outline) => {
  // Without configured views, the form can come only from the exception's update link.
  open([]);
  // These two fields get their own names as labels, which makes them recognizable in the outline.
  for (const name of ['phone', 'team'])
    i18n.set(`new-signin.InputRequiredException.field.${name}.label`, name);
  const parameters = Object.fromEntries(names.map(name => [name, { required: true } as LinkParameter]));
  const links = { update: { href: '/api/users/me', parameters } };
  signin._renderViewFromException({ type: 'InputRequiredException', links });
  expect(read('.view-headline, .floating-label > span:not(.we-icon), .type-submit')).toEqual(outline);
});

test('a "verify-email" link submits email address and code, also in an embedded view', async () => {
  open([view('bonding', { links: form('emails/primary', 'secret') })]);
  signin.handleURLAction({ action: 'verify-email', email: 'ada@kvor.example', code: '1234' });
  await vi.waitFor(() => expect(call).toHaveBeenCalled());
  expect(call.mock.calls[0][1]).toMatchObject({ 'emails/primary': 'ada@kvor.example', secret: '1234' });
});

test('blanks at the ends of pasted names and codes are not sent, those of a password are', () => {
  const links = form('identifier', 'recoveryCode', 'secret');
  // The code and the password now share one format, so the different trimming cannot come from the
  // format.
  for (const field of links.submit.form.slice(1)) Object.assign(field, { format: 'password' });
  open([view('signin', { links })]);
  for (const field of Object.values(signin.fieldsByViewID.signin ?? {})) field.setValue(' a b ');
  click('.type-submit');
  const sent = { identifier: 'a b', recoveryCode: 'a b', secret: ' a b ' };
  expect(call.mock.calls.at(-1)?.[1]).toMatchObject(sent);
});

test('removes a script URL from an external sign-in', () => {
  const links = { submit: { href: 'javascript:alert(1)' } };
  open([view('signin', { type: 'external', links })]);
  // If the link itself were missing, the result would be undefined instead of false, and the test
  // would fail.
  expect(document.querySelector('.type-external')?.hasAttribute('href')).toBe(false);
});

test.each([
  ['a code', { identifier: 'ada@kvor.example', recoveryCode: '1' }, 1],
  ['no code', { identifier: 'ada@kvor.example' }, 0],
])('a recovery link with %s is submitted only if it is complete', async (_name, values, calls) => {
  // Faked before the page opens, so that the timers it sets are controlled by the test.
  vi.useFakeTimers();
  const recovery: SignInView['recovery'] = {
    id: 'email',
    type: 'form',
    links: form('identifier', 'recoveryCode'),
  };
  open([view('signin', { recovery })]);
  signin.handleURLAction({ action: 'recovery', ...values });
  await vi.advanceTimersByTimeAsync(600);
  vi.useRealTimers();
  // Requests to other paths do not count as a submitted step.
  const steps = call.mock.calls.filter(([path]) => path === 'api/step');
  expect(steps).toHaveLength(calls);
  // The sign-in view has one field and the recovery two, so two inputs prove that the recovery is
  // open in both cases, even without a code.
  expect(document.querySelectorAll('input')).toHaveLength(2);
});

test.each([
  ['accesscode', 'slug', 'R&D', 'BranchDoesNotExistException', 'R&D'],
  ['bonding', 'emails/primary', 'ada@kvor.example', 'UnknownDomainException', 'kvor.example'],
])(
  'an unknown company in %s is named in the error, which closes with the next view',
  async (id, field, typed, type, name) => {
    i18n.set(`error.${type}`, 'No {0}.');
    call.mockImplementation(
      () => new Deferred<never, { type: string }>().reject({ type }).promise() as never,
    );
    open([view(id, { links: form(field) })]);
    signin.fieldsByViewID[id]?.[field].setValue(typed);
    click('.type-submit');
    await vi.waitFor(() => expect(document.querySelector('.growl-text')?.textContent).toBe(`No ${name}.`));
    // Showing the views again must also remove the message, which belonged to the previous
    // attempt.
    signin._refreshViews();
    expect(document.querySelector('.growl')).toBe(null);
  },
);
