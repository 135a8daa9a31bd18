/**
 * Session cookies can only be set by a real form post: the browser submits the form to the backend and returns signed
 * in.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import uiUtil from '~/ui/util/ui';
import { isInPopup } from '../sso/signOnURL';
import type { SignInView, ViewParams } from './SignInView';

const addHidden = (form: Element, name: string, value: string) =>
  domUtil.createEl('input', null, null, { type: 'hidden', name, value }, form);

// The backend names the fields, which can shadow properties of the form with the same name.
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
  const query = isInPopup() ? '?SSOFlowInPopup=true' : '';
  addHidden(form, 'returnURL', location.origin + (we.native === 'ios' ? '/src/index.html' : query));
  addHidden(form, 'appinfo', we.api._getAppInfo());
}

/** Browsers do not submit disabled fields. */
export const addDisabledValue = (form: HTMLFormElement, name: string, value: string) =>
  addHidden(form, name, value);

/**
 * Returns false if the form was rendered before cookies were in use. Submitting it would put the typed values into the
 * URL.
 */
export function submitSessionForm(form: HTMLFormElement | null | undefined): boolean {
  if (form?.getAttribute('method') !== 'post') return false;
  HTMLFormElement.prototype.submit.call(form);
  return true;
}
