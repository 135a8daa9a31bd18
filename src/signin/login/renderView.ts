/** Renders a view's description as a form. Style sheets depend on the class names. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar, type IconName } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import type { ButtonDescriptor, FieldDescriptor, LoginView, LoginViews, ViewName } from './LoginView';

const { createEl } = domUtil;

/** Views for which the form gets a class, which tells that there are other ways to sign in. */
const markedViews = ['sso', 'simple_code', 'signin'] as const;

/** Keyed by the field's name or type. */
const fieldIcons: Record<string, IconName | undefined> = {
  identifier: 'person',
  handle: 'handle',
  code: 'code',
  person: 'person',
  email: 'email',
  password: 'password',
};

/**
 * Returns the form and also writes to `view`: the input elements under their field names, then
 * `submitAction`, `primaryButton` and `ssoForm`. `prefill` depends on this, for it finds a field
 * as `view.email` or `view.secret`.
 */
export function renderView(name: ViewName, view: LoginView, views: LoginViews): HTMLElement {
  // The views of the whole page count here, not just the rendered one: the `login` form gets the
  // class `sso` too if the page has an `sso` view.
  const marks = markedViews.filter(marked => views[marked]);
  // The page validates the fields itself and shows errors in the user's language.
  const form = createEl('form', classNames(`${name}-form`, ...marks), null, { novalidate: '' });
  renderTexts(view, form);
  // Field names share the object with the view's own properties, so a field called `text` or
  // `buttons` would overwrite one.
  for (const [field, descriptor] of Object.entries(view.inputs ?? {}))
    Object.assign(view, { [field]: renderField(name, field, descriptor, form) });

  for (const descriptor of view.buttons ?? []) {
    if (!descriptor) continue;
    const button = renderButton(descriptor, form);
    // A second submit button would replace these two properties and add a second listener to the
    // form, so a view should have one at most.
    if (descriptor.type === 'submit') {
      view.submitAction = descriptor.action;
      view.primaryButton = button;
      form.addEventListener('submit', descriptor.action);
    }
    // True just after the first of the two choices, which puts the separator between them.
    if (name === 'signup' && button === form.querySelector('button')) renderSeparator(form);
  }
  if (view.ssoViews?.length) form.prepend(renderProviders(view));
  return form;
}

function renderTexts({ text, description }: LoginView, parent: HTMLElement) {
  if (text?.trim()) createEl('h3', null, null, { 'aria-level': 2 }, parent).textContent = text;
  if (description?.trim()) createEl('p', 'description', description, null, parent);
}

/** Submit buttons act through their form, so that the Enter key does the same. */
export function renderButton(descriptor: ButtonDescriptor, parent?: HTMLElement): HTMLElement {
  const { type, text, action, asLink, cssClass } = descriptor;
  const classes = classNames('clickable', cssClass);
  // An empty href points to the current page, so the action has to cancel the click's default or
  // the page reloads.
  const button = asLink
    ? createEl('a', classes, null, { href: '', role: 'button' }, parent)
    : createEl('button', classes, null, { type: type ?? 'button' }, parent);
  button.textContent = text;
  if (type !== 'submit') button.addEventListener('click', action);
  return button;
}

function renderField(view: ViewName, name: string, descriptor: FieldDescriptor, form: HTMLElement) {
  // What remains becomes HTML attributes. A type such as `person` is unknown to browsers, which
  // treat it as text; it is there for the class and the icon.
  const { title, revealable, value = '', disabled, readonly, ...attributes } = descriptor;
  const group = createEl('div', 'input-group with-icon', null, null, form);
  // `emails/primary` and `emails.primary` both give the class `emails-primary`, which a selector
  // can use without escaping.
  group.classList.add(descriptor.type, name.replace(/[/.]/, '-'));
  group.classList.toggle('readonly', !!readonly);
  group.classList.toggle('disabled', !!disabled);
  // Hidden, but still in the form, so its preset value can be read.
  group.hidden = name === 'handle' && App.isWhitelabelApp;

  // The name goes before the type: an `identifier` of type `email` gets the person icon, while
  // `firstName` has no entry and gets it through its type.
  const icon =
    name === 'lastname' || name === 'lastName'
      ? undefined
      : (fieldIcons[name] ?? fieldIcons[descriptor.type]);
  if (icon) createTextEl('span', 'we-icon', IconChar[icon], { 'aria-hidden': true }, group);
  // Several views have an `email` field, so the view's name keeps the ids apart, as in
  // `login-email` and `login_reset-email`.
  const id = `${view}-${name}`;
  // The placeholder of an e-mail address is only an example.
  const label =
    descriptor.type === 'email' ? we.i18n.get('signin.identifier.email.title') : descriptor.placeholder;
  if (title) createEl('label', 'title', null, { for: id }, group).textContent = title;
  const input = createEl(
    'input',
    null,
    null,
    { ...attributes, id, name, 'aria-label': title ? undefined : label },
    group,
  );
  input.value = value;
  input.readOnly = !!readonly;
  input.disabled = !!disabled;
  if (revealable) renderReveal(group, input);
  if (view === 'signup_profile' && !value) renderTooltip(name, group, input);
  return input;
}

/** After the field, so that the Tab key reaches the field first. */
function renderReveal(group: HTMLElement, input: HTMLInputElement) {
  group.classList.add('with-reveal-icon', 'reveal-icon-hidden');
  const button = createTextEl(
    'button',
    `reveal-icon we-icon${App.isTouchDevice ? ' clickable' : ''}`,
    IconChar.view,
    { type: 'button', 'aria-label': we.i18n.get('inputs.reveal-password'), 'aria-pressed': false },
    group,
  );
  button.addEventListener('click', () => {
    // `toggle` returns whether the class is now set. It is set at the start, so the first click
    // returns false, and the input becomes plain text with `aria-pressed` true.
    const isHidden = group.classList.toggle('reveal-icon-hidden');
    input.type = isHidden ? 'password' : 'text';
    button.textContent = isHidden ? IconChar.view : IconChar.notVisible;
    button.ariaPressed = String(!isHidden);
  });
}

function renderTooltip(name: string, group: HTMLElement, input: HTMLInputElement) {
  const text = ['email', 'password'].includes(name) && we.i18n.get(`signup.profile.${name}.tooltip`).trim();
  if (!text) return;
  group.classList.add('with-tooltip');
  const tooltip = createEl('p', 'tooltip', null, { id: `${input.id}-tooltip` }, group);
  tooltip.textContent = text;
  input.setAttribute('aria-describedby', tooltip.id);
}

function renderSeparator(parent: HTMLElement) {
  createEl(
    'span',
    null,
    we.i18n.get('signup.choose.separator'),
    null,
    createEl('hr', null, null, null, parent),
  );
}

/** Renders the single sign-on providers above the password form. */
function renderProviders(view: LoginView): HTMLElement {
  const container = createEl('div', 'sso-container');
  renderTexts(
    { text: we.i18n.get('signin.sso.text'), description: we.i18n.get('signin.sso.description') },
    container,
  );
  // The last provider gets a separator as well, which divides it from the password form below.
  for (const { form } of view.ssoViews ?? []) {
    if (form) container.append(form);
    renderSeparator(container);
  }
  view.ssoForm = container;
  return container;
}
