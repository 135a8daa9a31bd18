// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { type RuntimeTab, setRuntimeAdapter, type TabClosed } from '~/foundation/runtime/RuntimeAdapter';
import { WebRuntime } from '~/foundation/runtime/web/WebRuntime';
import '~/foundation/server/api';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { set as setText } from '~/foundation/state/i18n/texts';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';
import { SSOForm } from './SSOForm';
import { signOnInPopup } from './signOnInPopup';

const afterSSO = vi.hoisted(() => vi.fn());
vi.mock('../loadSignIn', () => ({ loadSignIn: async () => ({ afterSSO }) }));

const landingPage = 'https://www.trovane.example/sso/loggedin.html';
const start = { name: 'K-VOR', baseURL: 'https://b.example/auth/openid/1' };
const phone = { native: 'ios', platform: 'ios', mobile: true };
const openTab = vi.fn();
let closeTab: (event: TabClosed) => void;

const returnURL = (form: SSOForm) => new URL(form.link).searchParams.get('returnURL');
const getButton = (form: SSOForm) => form.getWidget().querySelector('button') as HTMLButtonElement;

beforeEach(() => {
  vi.restoreAllMocks();
  openTab.mockReset().mockImplementation(async () => {
    const addListener = (_name: string, callback: typeof closeTab) => {
      closeTab = callback;
    };
    return { addListener } as Partial<RuntimeTab>;
  });
  setRuntimeAdapter(Object.assign(new WebRuntime(), { openTab }));
  Object.assign(we, { native: false, platform: 'web', mobile: false, reload: vi.fn() });
  Object.assign(uiUtil, { embedMode: '' });
  FlagMgr.setDeployedFlags([]);
  document.body.replaceChildren();
});

test('the URL contains the platform and the return URL', () => {
  const { origin, pathname } = new URL(new SSOForm({ type: 'SAML', id: '7' }).link);
  expect(origin + pathname).toBe(`${App.system.baseURL}/auth/saml/7`);

  uiUtil.embedMode = 'sharepoint';
  expect(returnURL(new SSOForm(start))).toBe(`${location.origin}?embedMode=sharepoint`);
  FlagMgr.setDeployedFlags(['start_embedded_sso_flow_in_popup']);
  expect(returnURL(new SSOForm(start))).toBe(`${location.origin}?embedMode=sharepoint&SSOFlowInPopup=true`);

  uiUtil.embedMode = '';
  Object.assign(we, phone);
  const parameters = Object.fromEntries(new URL(new SSOForm(start).link).searchParams);
  expect(parameters).toMatchObject({ deployedSlug: '', returnURL: landingPage, platform: 'ios' });
});

test('the phone app opens one tab for the sign-on, and shows why it failed', async () => {
  Object.assign(we, phone);
  vi.spyOn(authMgr, 'hasOnboardingConfig').mockReturnValue(true);
  const form = new SSOForm(start);
  const button = getButton(form);
  document.body.append(form.getWidget());
  button.click();
  button.click();
  expect(openTab).toHaveBeenCalledTimes(1);
  await vi.waitFor(() => expect(form.nativeTab).toBeDefined());

  const growl = () => document.querySelector('.growl-text')?.textContent;
  setText('error.SSOAuthenticationFailedException', 'Sign-on failed');
  closeTab({ userCancelled: true });
  await vi.waitFor(() => expect(growl()).toBe('Sign-on failed'));
  expect([button.disabled, form.nativeTab]).toEqual([false, undefined]);

  const error = encodeURIComponent(JSON.stringify({ type: 'Other', message: '100 % <b>no</b>' }));
  closeTab({ url: `${landingPage}?error=${error}` });
  await vi.waitFor(() => expect(growl()).toBe('100 % no'));

  closeTab({ url: `${landingPage}?sessionID=s-1` });
  await vi.waitFor(() => expect(afterSSO).toHaveBeenCalledWith('s-1'));
  FlagMgr.setDeployedFlags(['session_cookie']);
  closeTab({ url: `${landingPage}?sessionID=s-2` });
  await vi.waitFor(() => expect(we.reload).toHaveBeenCalled());
  expect([authMgr.getSessionID(), LocalStore.getItem('session_cookie_sso_finished')]).toEqual(['s-2', true]);
});

test('enables the button again if the tab cannot be opened', async () => {
  Object.assign(we, phone);
  openTab.mockRejectedValue('no tabs');
  vi.spyOn(console, 'warn').mockReturnValue();
  const button = getButton(new SSOForm(start));
  button.click();
  expect(button.disabled).toBe(true);
  await vi.waitFor(() => expect(button.disabled).toBe(false));
});

test("only accepts the message of the popup from the app's own origin", () => {
  vi.spyOn(window, 'open').mockReturnValue({ closed: false } as Window);
  const stopWatching = vi.spyOn(globalThis, 'clearInterval');
  signOnInPopup(start.baseURL);
  const report = (origin: string) =>
    window.onmessage?.(
      new MessageEvent('message', { origin, data: { type: 'embeddedSSOFinished', sessionID: 's' } }),
    );
  report('https://elsewhere.example');
  expect(stopWatching).not.toHaveBeenCalled();
  report(location.origin);
  expect(stopWatching).toHaveBeenCalledOnce();
});

test('asks for the legal terms first, unless the branch has turned that off', () => {
  const confirmTerms = vi.fn();
  Object.assign(we, phone);
  getButton(new SSOForm(start, confirmTerms)).click();
  expect([confirmTerms.mock.calls.length, openTab.mock.calls.length]).toEqual([1, 0]);
  FlagMgr.setDeployedFlags(['no_pre_sso_legal_confirm']);
  getButton(new SSOForm(start, confirmTerms)).click();
  expect([confirmTerms.mock.calls.length, openTab.mock.calls.length]).toEqual([1, 1]);
});
