/** The markup of a dialog. Callers and style sheets rely on its class names. */

import { domUtil } from '~/foundation/app/domUtil';
import { setMarkup } from '~/foundation/app/markup';
import { IconChar } from '../../icons/IconChar';
import { injectIconFont } from '../../icons/iconFont';
import { getThemeInfo } from '../../theme/branchTheme';
import { classNames } from '../../util/classNames';
import { createTextEl } from '../../util/elements';
import { sanitize } from '../../util/ui/html';
import { sanitizeURL } from '../../util/ui/links';
import { Spinner } from '../spinner/Spinner';
import type { DialogContent, DialogItem, DialogOptions } from './dialogOptions';

const { createEl } = domUtil;

/**
 * Dialog content may include a form or a player, but no script or style sheet. All other texts use the profile
 * "basic".
 */
const contentRules = {
  ADD_TAGS: ['iframe'],
  ADD_ATTR: ['allowfullscreen', 'target'],
  FORBID_TAGS: ['style'],
  ALLOW_UNKNOWN_PROTOCOLS: true,
};

/**
 * The optional elements depend on the type and options: `list` exists only for a select, and
 * `closeButton` only if there is neither an OK nor a cancel button.
 */
export interface DialogElements {
  widget: HTMLElement;
  inner: HTMLElement;
  list?: HTMLElement;
  okButton?: HTMLElement;
  cancelButton?: HTMLElement;
  closeButton?: HTMLElement;
}

/**
 * Shared by all dialogs and raised once per rendering, so that the ids of stacked dialogs differ
 * and each ARIA reference finds its own title or text.
 */
let labelCount = 0;

/**
 * The result of `sanitizeURL` decides the element, not `link` itself: without a usable address
 * this is a plain button.
 */
function renderButton(kind: 'ok' | 'cancel', classes: string, text: string, parent: Element, link?: string) {
  const className = `${kind}-button ${classes}`;
  const address = sanitizeURL(link);
  const attributes = address ? { href: address, target: '_blank', rel: 'noopener' } : { type: 'button' };
  return createEl(address ? 'a' : 'button', className, sanitize(text), attributes, parent);
}

function renderButtons(options: DialogOptions, inner: HTMLElement) {
  const { type = 'alert', cancelButtonText, okButtonText, okButtonClass = '', okButtonLink } = options;
  // A confirm always has a cancel button, a select only with its own `cancelButtonText`, and an
  // alert never.
  const hasCancel = type === 'confirm' || (type === 'select' && !!cancelButtonText);
  const hasOk = type !== 'select' && options.okButton !== false;
  // Leaves before the row is created, so no empty `dialog-buttons` element remains. Spreading the
  // empty object adds no buttons to the result.
  if (!hasCancel && !hasOk) return {};
  const buttons = createEl('div', 'dialog-buttons', null, null, inner);
  const cancelText = cancelButtonText || we.i18n.get('dialog.cancel');
  const okText = okButtonText || we.i18n.get('dialog.ok');
  return {
    cancelButton: hasCancel ? renderButton('cancel', 'neutral light', cancelText, buttons) : undefined,
    okButton: hasOk
      ? renderButton('ok', `default ${okButtonClass}`.trim(), okText, buttons, okButtonLink)
      : undefined,
  };
}

/** Shows a spinner until the content has loaded. */
function insertContent(content: DialogContent, box: HTMLElement) {
  if (typeof content === 'string') {
    setMarkup(box, sanitize(content, contentRules));
    // Also reached by a string that was loaded later, because `insert` calls this function again
    // with the result.
    box.classList.add('from-markup');
  } else if (content instanceof Node) box.append(content);
  else {
    const spinner = new Spinner({ parent: box });
    const insert = (loaded?: DialogContent) => {
      spinner.wrapper.remove();
      if (loaded) insertContent(loaded, box);
    };
    // The rejection handler drops its argument, as `insert` would otherwise take the error for
    // content. The spinner disappears and the box stays empty, as it does after an empty result.
    content.then(insert, () => insert());
  }
}

/** An item of a select dialog. */
function renderItem({ id, text, label, link, el, classes = [] }: DialogItem): HTMLElement {
  const item = createEl('li', classNames('item', ...classes), null, { 'select-item-id': id });
  // A ready-made element replaces the whole action, so `text`, `label` and `link` have no effect
  // here. The id is on the list item in both cases.
  if (el) {
    item.append(el);
    return item;
  }
  const address = sanitizeURL(link);
  const attributes = {
    'aria-label': label,
    ...(address ? { href: address, target: '_blank', rel: 'noopener' } : { type: 'button' }),
  };
  createEl(address ? 'a' : 'button', 'item-action', sanitize(text), attributes, item);
  return item;
}

/**
 * Replaces whatever the list contained, so it can also update a list that is already shown. A
 * single item gets both "first" and "last"; an empty array just clears the list.
 */
export function renderItems(list: Element, items: DialogItem[]) {
  const entries = items.map(renderItem);
  entries[0]?.classList.add('first');
  entries.at(-1)?.classList.add('last');
  list.replaceChildren(...entries);
}

/** The branch's picture, or else the app's name. */
function renderLogo(inner: HTMLElement) {
  const name = we.i18n.get('app.title');
  const { logoURL } = getThemeInfo();
  if (logoURL) createEl('img', 'dialog-logo', null, { src: logoURL, alt: name }, inner);
  else createEl('div', 'dialog-logo', null, null, inner).textContent = name;
}

/**
 * Builds the dialog from top to bottom, since each part is appended to `inner` as it is created:
 * logo, headline, content, items, buttons. The widget gets no parent here, so the caller has to
 * insert it.
 */
export function renderDialog(options: DialogOptions): DialogElements {
  const { type = 'alert', headline, content, ariaLabel } = options;
  injectIconFont(document);
  // Only a string is certain to be in place when the dialog opens, so only then can the box serve
  // as the dialog's name or description. Nodes and promises get the role "dialog".
  const isQuestion = type !== 'select' && typeof content === 'string';
  const widget = createEl(
    'div',
    classNames('dialog', type, options.cssClass, options.fullCoverWithLogo && 'full-cover'),
    null,
    { role: isQuestion ? 'alertdialog' : 'dialog', 'aria-modal': true },
  );
  // The negative tabindex lets scripts focus the box, as `keepOpenWhile` does, without making it a
  // stop for the Tab key.
  const inner = createEl('div', 'dialog-inner', null, { tabindex: -1 }, widget);
  if (options.fullCoverWithLogo) renderLogo(inner);
  // Groups the headline and message of a confirm. The buttons are appended to `inner` and so stay
  // outside this group.
  const body = type === 'confirm' ? createEl('div', 'confirm-content', null, null, inner) : inner;
  labelCount += 1;
  if (headline) {
    createEl('h3', null, sanitize(headline), { id: `dialog-title-${labelCount}`, 'aria-level': 2 }, body);
    widget.setAttribute('aria-labelledby', `dialog-title-${labelCount}`);
  }
  if (content) {
    const box = createEl('div', type === 'confirm' ? 'confirm-message' : 'dialog-content', null, null, body);
    insertContent(content, box);
    if (isQuestion) {
      box.id = `dialog-text-${labelCount}`;
      // Has to follow `insertContent`, as it looks at the parsed result: "Delete it?" is plain
      // text, but a message with one remaining element is not.
      widget.classList.toggle('plain-text', !box.childElementCount);
      // Without a headline or `ariaLabel`, the message itself becomes the dialog's name instead of
      // its description.
      widget.setAttribute(headline || ariaLabel ? 'aria-describedby' : 'aria-labelledby', box.id);
    }
  }
  // Whole screens have their own heading.
  const label = ariaLabel ?? body.querySelector('h1, h2, h3')?.textContent;
  // A headline already names the dialog through `aria-labelledby`. Content that is still loading
  // has no heading to find yet, so such a dialog needs an `ariaLabel`.
  if (label && !headline) widget.setAttribute('aria-label', label);
  const list = type === 'select' ? createEl('ul', 'ma-list', null, null, inner) : undefined;
  if (list) renderItems(list, options.items ?? []);

  const buttons = renderButtons(options, inner);
  // Gives the user a way out if no other button offers one, for example in a select without
  // `cancelButtonText` or an alert whose `okButton` is false.
  const needsClose = !options.preventHide && !buttons.cancelButton && !buttons.okButton;
  const closeButton = needsClose
    ? createTextEl(
        'button',
        'dialog-close we-icon',
        IconChar.cancel,
        { type: 'button', 'aria-label': we.i18n.get('icons.close') },
        inner,
      )
    : undefined;
  return { widget, inner, list, closeButton, ...buttons };
}
