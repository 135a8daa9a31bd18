/** Renders a step of the access area with its fields and buttons. The step's name determines its text keys. */

import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import { classNames } from '~/ui/util/classNames';
import uiUtil from '~/ui/util/ui';
import { FloatingLabelField, type FloatingLabelFieldOptions } from '~/ui/widgets/inputs/FloatingLabelField';
import { getLegalLinks, renderLegalLink } from '../legal/legalLinks';

const { createEl } = domUtil;

export type AccessViewName = 'access-code' | 'complete-profile' | 'group-chooser' | 'success';

/** The slug is also used as the field's name. */
export type AccessInput = Omit<FloatingLabelFieldOptions, 'slug'> & { slug: string };

interface AccessButton {
  slug: string;
  className?: string;
  /**
   * The button submits the form, so an action has to call `preventDefault` unless the browser
   * should send the form itself. The return value is ignored.
   */
  action(form: HTMLElement, view: AccessViewName, event: Event): unknown;
}

interface AccessViewOptions {
  /**
   * If left out, the text comes from the step's name. A blank text leaves the element out.
   */
  title?: Markup;
  description?: Markup;
  inputs?: AccessInput[];
  buttons?: AccessButton[];
  /** Replaces the form with fields. */
  form?: HTMLElement;
}

export interface AccessView {
  widget: HTMLElement;
  form: HTMLElement;
  /**
   * Keyed by slug, so that values can be read and sent under the names the backend uses. Whoever
   * replaces the view has to dispose of these fields first.
   */
  fields: Record<string, FloatingLabelField>;
}

/** E-mail addresses have two field names, but the same texts. */
const toTextKey = (slug: string) => (/^emails[./]primary$/.test(slug) ? 'email' : slug);

/**
 * Builds the step detached from the page, and the caller inserts `widget`. Elements are appended
 * in display order: logo and texts, form, help, and finally the legal links. A form passed in
 * `options` receives the fields and buttons just like the default one.
 */
export function renderAccessView(name: AccessViewName, options: AccessViewOptions): AccessView {
  const widget = createEl('div', `view ${name}`);
  renderHead(name, options, widget);
  const form = options.form ?? createEl('form', 'view-form', null, { novalidate: '' });
  widget.append(form);

  const fields: AccessView['fields'] = {};
  for (const input of options.inputs ?? []) {
    // For example, `emails/primary` in `complete-profile` leads to
    // `signin.complete-profile.field.email.label`.
    const key = `${name}.field.${toTextKey(input.slug)}`;
    const texts = {
      placeholder: we.i18n.get(`signin.${key}.placeholder`),
      label: we.i18n.get(`signin.${key}.label`),
    };
    // An input can override the placeholder and label, but not the name, which comes last.
    fields[input.slug] = new FloatingLabelField({ ...texts, ...input, name: input.slug }, form);
  }
  for (const { slug, className, action } of options.buttons ?? []) {
    const classes = classNames('clickable', className);
    // Pressing Enter in a field also triggers this click.
    const button = createEl('button', classes, null, { type: 'submit' }, form);
    button.textContent = we.i18n.get(`signin.${name as string}.button.${slug}`);
    button.addEventListener('click', event => action(form, name, event));
  }
  createEl('div', 'help', uiUtil.sanitize(we.i18n.get('signin.help')), null, widget);
  // Not awaited, so the view can be shown and used at once. The links are added to the widget once
  // they are known.
  void _addLegalLinks(widget);
  return { widget, form, fields };
}

function renderHead(name: AccessViewName, options: AccessViewOptions, widget: HTMLElement) {
  const {
    title = we.i18n.getMarkup(`signin.${name}.title`),
    description = we.i18n.getMarkup(`signin.${name}.description`),
  } = options;
  const logo = { role: 'img', 'aria-label': we.i18n.get('app.title') };
  createEl('div', 'logo', null, logo, widget).style.backgroundImage = 'url("/img/logo_en.png")';
  // The heading is an `h2`, but assistive technology announces it as level 1.
  if (title.trim()) createEl('h2', 'view-title', title, { 'aria-level': 1 }, widget);
  if (description.trim()) createEl('p', 'view-description', description, null, widget);
}

async function _addLegalLinks(widget: HTMLElement) {
  const links = await getLegalLinks();
  // Avoids an empty `legal` element.
  if (!links.length) return;
  const legal = createEl('div', 'legal', null, null, widget);
  for (const link of links) renderLegalLink(link, 'clickable', legal);
}
