/**
 * Where the session lives in a cookie, only a real form post of the browser can set it: the page goes to the backend
 * with the fields of the form, and comes back signed in.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import uiUtil from '~/ui/util/ui';
import type { SignInView, ViewParams } from './SignInView';

const addHidden = (form: Element, name: string, value: string) =>
  domUtil.createEl('input', null, null, { type: 'hidden', name, value }, form);

// The fields are named by the backend and may hide the members of the form that bear the same name.
const setAttributes = (form: Element, attributes: Record<string, string>) => {
  for (const [name, value] of Object.entries(attributes)) form.setAttribute(name, value);
};

export function setsSessionCookie(view: SignInView, params: ViewParams): boolean {
  const { useCookieHandlingForView: answer } = uiUtil;
  return answer(view, params);
}

export function prepareSessionForm(form: HTMLFormElement, address: string) {
  const slug = encodeURIComponent(App.branchSlug ?? '');
  setAttributes(form, { action: `${address}?deployedSlug=${slug}`, method: 'post' });
  addHidden(form, 'returnURL', location.origin + (we.native === 'ios' ? '/src/index.html' : ''));
  addHidden(form, 'appinfo', we.api._getAppInfo());
}

/** The browser leaves out disabled fields. */
export const addDisabledValue = (form: HTMLFormElement, name: string, value: string) =>
  addHidden(form, name, value);

/** False when the form was drawn before cookies were in use: it would put what was typed into the address. */
export function submitSessionForm(form: HTMLFormElement | null | undefined): boolean {
  if (form?.getAttribute('method') !== 'post') return false;
  HTMLFormElement.prototype.submit.call(form);
  return true;
}
