/**
 * Renders the branch's sign-in views, either all of them or a single one with a back link. Forms, single sign-on
 * buttons and external links can be shown together.
 */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { Markup } from '~/foundation/app/markup';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { FormLink } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';
import { FloatingLabelField } from '~/ui/widgets/inputs/FloatingLabelField';
import { needsTermsConfirmation, type TermsConfirmation } from '../legal/legalConfirmation';
import { confirmTerms } from '../shared/confirmTerms';
import { findFocus } from '../shared/findFocus';
import { removeMessage } from '../shared/formFeedback';
import { SignInFrame } from '../shared/SignInFrame';
import { type ConfirmTerms, SSOForm } from '../sso/SSOForm';
import { type StepException, toExceptionView } from './exceptionView';
import { getFields, getStepFields } from './fields';
import { getConfiguredViews, type SignInView, type ViewParams } from './SignInView';
import { addDisabledValue, prepareSessionForm, setsSessionCookie } from './sessionForm';
import * as texts from './viewTexts';

export const RETRY_DELAY = 50;
const recoveryViews = ['recovery_code', 'recovery_email', 'recovery_mixed'];
/** Stored while somebody waits for a code by e-mail. A new session deletes it (`forgetOpenSteps`). */
export const codeStepKey = 'code-step';
/** This view has a separate page. */
const accessView = 'access';

function createBackLink(text: string, parent: HTMLElement): HTMLElement {
  const link = domUtil.createEl('a', 'clickable back-link', null, { tabindex: 0, role: 'button' }, parent);
  link.textContent = text;
  return link;
}

export abstract class SignInViews extends SignInFrame {
  /** Values for the fields, from URLs and from previous steps. */
  params: ViewParams = {};
  viewsByID: Record<string, SignInView | undefined> = {};
  fieldsByViewID: Record<string, Record<string, FloatingLabelField> | undefined> = {};
  buttonsByViewID: Record<string, Record<string, HTMLElement> | undefined> = {};
  /** Null until it is needed. */
  termsConfirmation: null | false | TermsConfirmation = null;
  protected viewContainer: HTMLElement | null = null;
  /** In the phone shell, the provider's pages stay open in a tab, which a restart resets. */
  protected readonly ssoForms: Record<string, SSOForm | undefined> = {};
  /** The views to show first, set before the page is created. */
  protected firstViews?: SignInView[];
  /** The views rendered last, to render them again. */
  private renderedViews: SignInView[] = [];

  abstract _onSubmitView(
    view: SignInView | string,
    link?: HypermediaLink,
    form?: HTMLFormElement | null,
    event?: Event,
  ): void;

  _renderViews(configuration: { views: SignInView[] }) {
    const { viewContainer } = this;
    if (!viewContainer) {
      this.firstViews = configuration.views;
      void this.show();
      setTimeout(() => {
        if (this.firstViews) this._renderViews({ views: this.firstViews });
      }, RETRY_DELAY);
      return;
    }
    removeMessage();
    this.disposeFields();
    viewContainer.replaceChildren();
    // An existing element can only be used once.
    if (!configuration.views.some(({ form }) => form)) this.renderedViews = configuration.views;

    const views = configuration.views.filter(({ id, links }) => links && id !== accessView);
    for (const [index, view] of views.entries()) {
      if (index) this.renderSeparator(viewContainer);
      const element = domUtil.createEl(
        'div',
        'signin-view',
        null,
        { 'data-view-id': view.id },
        viewContainer,
      );
      if (views.length === 1)
        this.renderHeadline(element, texts.getViewTitle(view), texts.getViewDescription(view));
      else if (!index)
        this.renderHeadline(element, we.i18n.get('new-signin.title'), we.i18n.get('new-signin.description'));
      this._renderView(view, element, views.length === 1);
    }
    this.dialog?.recalcPos();
  }

  _refreshViews() {
    this._renderViews({ views: this.renderedViews });
  }

  /** Renders the step that the backend requires. */
  _renderViewFromException(exception: StepException) {
    this._renderViews({ views: [toExceptionView(exception)] });
    this.focusView();
  }

  _renderView(view: SignInView, element: HTMLElement, isSingle: boolean) {
    const { id, links, display, previousViews } = view;
    this.viewsByID[id] = view;
    this.fieldsByViewID[id] = {};
    this.buttonsByViewID[id] = {};
    linksStore.addLinksFromEntity(view, 'id');

    const isOpen = display === 'embedded' || (isSingle && (!!previousViews || !display));
    if (!isOpen) return this._renderViewLink(view, element);
    const forms = view.form
      ? [view.form]
      : Object.entries(links).map(([action, link]) => this.renderLink(view, action, link));
    element.append(...forms);
    if (previousViews?.length) this._renderBackLink(previousViews, forms.at(-1) ?? element);
    else this.renderCorrectionLink(view, forms.at(-1) ?? element);
    if (view.isStep) this.renderStepExit(view, forms.at(-1) ?? element);
  }

  /** Renders a link that opens the view on its own. */
  _renderViewLink(view: SignInView, parent: HTMLElement, classes = '') {
    const link = domUtil.createEl(
      view.display === 'button' ? 'button' : 'a',
      `type-uncollapse clickable ${classes}`.trim(),
      null,
      {
        'data-view-link': view.id,
        role: 'button',
        tabindex: 0,
        ...(view.display === 'button' && { type: 'button' }),
      },
      parent,
    );
    link.textContent = texts.getViewLabel(view);
    link.addEventListener('click', () => this.showAlone(view));
  }

  /** The view's own `previousViews` take precedence over the list of all views. */
  showAlone(view: SignInView) {
    this._renderViews({ views: [{ previousViews: getConfiguredViews(), ...view }] });
    this.focusView();
  }

  _getRecoveryView(parent: SignInView): SignInView | undefined {
    const { recovery, display } = parent;
    if (!recovery) return undefined;
    const views = getConfiguredViews();
    const previousViews = display === 'embedded' ? views : [{ ...parent, previousViews: views }];
    return { ...recovery, links: { ...recovery.links }, id: `recovery_${recovery.id}`, previousViews };
  }

  _getSSOForm(view: SignInView, link: FormLink): SSOForm {
    const { configKey = '' } = view;
    const basicAuth = !!App.ssoConfig?.[configKey]?.basicAuth;
    const config = { name: texts.getSSOName(view, link), baseURL: link.href, basicAuth };
    const form = new SSOForm(config, this.termsConfirmation ? this._showTermsConfirmation : undefined);
    this.ssoForms[view.id] = form;
    return form;
  }

  _initTermsConfirmation() {
    this.termsConfirmation ??= needsTermsConfirmation();
  }

  _showTermsConfirmation: ConfirmTerms = start => {
    if (this.termsConfirmation) confirmTerms(this.termsConfirmation, start);
  };

  get elementToFocus() {
    return findFocus(this.viewContainer);
  }

  override dispose() {
    this.disposeFields();
    this.viewContainer = null;
    this.params = {};
    super.dispose();
  }

  protected focusView() {
    Accessibility.attemptFocus(this.elementToFocus);
  }

  private forgetCodeStep() {
    for (const id of [...recoveryViews, 'bonding']) delete this.params[id];
    LocalStore.setItem(codeStepKey, null);
  }

  private disposeFields() {
    for (const fields of Object.values(this.fieldsByViewID))
      for (const field of Object.values(fields ?? {})) field.dispose();
    this.viewsByID = {};
    this.fieldsByViewID = {};
    this.buttonsByViewID = {};
  }

  private renderSeparator(parent: HTMLElement) {
    const line = domUtil.createEl('hr', null, null, null, parent);
    domUtil.createEl('span', null, we.i18n.get('new-signin.separator'), null, line);
  }

  private renderHeadline(view: HTMLElement, title: string, description: Markup) {
    if (title.trim())
      domUtil.createEl('h3', 'view-headline', null, { 'aria-level': 2 }, view).textContent = title;
    if (description.trim()) domUtil.createEl('p', 'view-description', description, null, view);
  }

  private renderLink(view: SignInView, action: string, link: FormLink): HTMLElement {
    if (view.type === 'sso') {
      const element = this._getSSOForm(view, link).getWidget();
      element.classList.add('signin-form');
      element.dataset.formLink = action;
      return element;
    }
    const form = domUtil.createEl('form', 'signin-form', null, { 'data-form-link': action, novalidate: '' });
    if (view.type === 'external') this._renderLinkButton(view, action, link, form);
    else this.renderForm(view, action, link, form);
    return form;
  }

  private renderForm(view: SignInView, action: string, link: FormLink, form: HTMLFormElement) {
    this._renderFields(view, link, form);
    const recovery = this._getRecoveryView(view);
    if (recovery) this._renderViewLink(recovery, form, 'recovery');
    const button = this._renderLinkButton(view, action, link, form);
    button.addEventListener('click', event =>
      this._onSubmitView(view, linksStore.getLink(view.id, action), form, event),
    );
    if (setsSessionCookie(view, this.params)) prepareSessionForm(form, link.href);
  }

  _renderFields(view: SignInView, link: FormLink, form: HTMLFormElement) {
    const postsDisabled = !!getStepFields(view) && we.authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE);
    for (const options of getFields(view, link, this.params)) {
      const field = new FloatingLabelField(options, form);
      const { name, value, disabled } = options;
      Object.assign(this.fieldsByViewID[view.id] ?? {}, { [name]: field });
      if (postsDisabled && disabled) addDisabledValue(form, name, value ?? '');
    }
  }

  _renderLinkButton(view: SignInView, action: string, link: FormLink, parent: HTMLElement): HTMLElement {
    const isExternal = view.type === 'external';
    const address = isExternal && uiUtil.sanitizeURL(link.href);
    const button = domUtil.createEl(
      isExternal ? 'a' : 'button',
      `clickable ${action} ${isExternal ? 'type-external' : 'type-submit default'}`,
      null,
      {
        tabindex: 0,
        ...(isExternal ? { href: address && uiUtil.getAbsoluteURL(address) } : { type: 'submit' }),
      },
      parent,
    );
    button.textContent = texts.getButtonText(view, action, link);
    if (isExternal)
      button.addEventListener('click', event =>
        uiUtil.openLink({ useDefault: we.native !== 'ios', useBrandedTab: true }, event),
      );
    Object.assign(this.buttonsByViewID[view.id] ?? {}, { [action]: button });
    return button;
  }

  protected isStepOpen() {
    return Object.values(this.viewsByID).some(view => view?.isStep);
  }

  /** Without previous views, leads back from the second step to the first, as the address may be mistyped. */
  private renderCorrectionLink({ id }: SignInView, parent: HTMLElement) {
    const name = getStepFields({ id })?.identifier ?? '';
    const typed = this.params[id]?.[name];
    if (!typed) return;
    const link = createBackLink(we.i18n.get('new-signin.correct-address'), parent);
    link.addEventListener('click', () => {
      this.forgetCodeStep();
      this._refreshViews();
      const field = this.fieldsByViewID[id]?.[name];
      field?.setValue(typed);
      Accessibility.attemptFocus(field?.field);
    });
  }

  private renderStepExit({ sessionID }: SignInView, parent: HTMLElement) {
    const link = createBackLink(we.i18n.get('signin.reset.back'), parent);
    link.addEventListener('click', event => this.leaveStep(event, sessionID));
  }

  _renderBackLink(previousViews: SignInView[], parent: HTMLElement) {
    const link = createBackLink(texts.getBackText(previousViews), parent);
    link.addEventListener('click', () => {
      this.forgetCodeStep();
      this._renderViews({ views: previousViews });
      this.focusView();
    });
  }
}
