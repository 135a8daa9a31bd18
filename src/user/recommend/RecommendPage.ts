/** Invites colleagues to the app by e-mail, with typed addresses or a contact from the device. */

import { domUtil } from '~/foundation/app/domUtil';
import { markup } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { defaultOnError, highlight, setBtnLoading } from '~/ui/util/ui/feedback';
import { emailValidation } from '~/ui/util/ui/links';
import { Growl } from '~/ui/widgets/growl/Growl';
import { BaseSettingsPage } from '../settings/BaseSettingsPage';
import { createList } from '../settings/lists';
import '~/ui/widgets/inputs/inputGroup.css';

/**
 * Sends invitations from two cards that end in the same request: a form for typed addresses and,
 * where the device offers contacts, a button that opens the contact picker. The shared function
 * tracks the activity, sends the addresses and reports the outcome, while each card only manages
 * its own button and field. Both handlers put their button into the loading state first and must
 * restore it on every path.
 */
function recommend(emails: string[], usage: { quantity: number | string; source: string }) {
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.RECOMMEND, usage);
  const message =
    emails.length > 1
      ? we.i18n.getMarkup('recommend.email.done', emails.length)
      : we.i18n.get('recommend.email.done.single');
  // Returned so that callers can chain their own handlers; the messages for success and failure
  // are already shown here.
  return we.api
    .recommend(emails)
    .done(() => void new Growl(message, { type: 'success' }))
    .fail(defaultOnError);
}

/** Resolves to undefined if no address was selected, after showing the reason. */
async function pickEmailAddress(): Promise<string | undefined> {
  const errorText = we.i18n.get('recommend.connect.contacts.error');
  try {
    const contact = await NativeBridge.pickContact();
    const emails = contact?.emails ?? [];
    // Prefers the first address marked as work, in upper or lower case, and falls back to the
    // first one. A list of 'home' and 'Work' gives the second address.
    if (emails.length) return (emails.find(({ type }) => type?.toUpperCase() === 'WORK') ?? emails[0]).value;
    // A contact without addresses gets its own message; no contact at all gets the general one.
    new Growl(contact ? we.i18n.get('recommend.connect.contacts.error-email') : errorText);
  } catch (error) {
    // A rejection may carry null or undefined, which could not be destructured.
    const { type, message = '' } = (error ?? {}) as { type?: string; message?: string };
    // An expected failure ends silently; the function still resolves to undefined.
    if (type !== 'EXPECTED_FAILURE') new Growl(markup`${errorText} ${message}`);
  }
}

function createCard(heading: string, ...children: HTMLElement[]) {
  const card = domUtil.createEl('div', 'settings-form');
  card.append(...children);
  return createList('', heading, [card]);
}

class RecommendPage extends BaseSettingsPage {
  protected render(scroller: HTMLElement) {
    if (we.native === 'ios' || NativeBridge.isSecondaryBridge) scroller.append(this.createContactsCard());
    scroller.append(this.createEmailCard());
  }

  private createContactsCard() {
    const text = we.i18n.get(we.native ? 'recommend.connect.contacts.phone' : 'recommend.connect.contacts');
    const button = createTextEl('button', 'recommend-connect contacts light', text, { type: 'button' });
    button.addEventListener('click', () => void this._onRecommendContacts(button));
    return createCard(we.i18n.get('recommend.connect'), button);
  }

  private createEmailCard() {
    const heading = we.i18n.get('recommend.email');
    const form = domUtil.createEl('form', 'input-group email with-icon with-button');
    // The type is 'text' because browser validation of an e-mail input would refuse several
    // addresses separated by commas. The inputmode still brings up the matching keyboard.
    const field = domUtil.createEl('input', null, null, {
      type: 'text',
      inputmode: 'email',
      autocapitalize: 'none',
      placeholder: we.i18n.get('recommend.email.placeholder'),
      'aria-label': heading,
      'data-snap-ignore-onfocus': we.platform === 'ios' || null,
    });
    const button = createTextEl('button', 'default', we.i18n.get('recommend.email.button'), {
      type: 'submit',
    });
    form.append(createIcon(IconChar.mail), field, button);
    // Listening on the form covers both the button and the Enter key.
    form.addEventListener('submit', event => this._onSubmitEmail(button, field, event));
    return createCard(heading, form, createTextEl('p', 'hint', we.i18n.get('recommend.email.hint')));
  }

  private _onSubmitEmail(button: HTMLElement, field: HTMLInputElement, event: Event) {
    // Keeps the browser from submitting the form and loading a new page.
    event.preventDefault();
    if (!field.value) return highlight(field.form);
    const emails = field.value.split(',');
    // One invalid part stops the whole submission. A trailing comma gives an empty last part,
    // which is tested as well.
    if (!emails.every(email => emailValidation.test(email))) {
      highlight(field.form);
      return void new Growl(
        we.i18n.get(emails.length > 1 ? 'recommend.email.error' : 'recommend.email.error.single'),
      );
    }
    setBtnLoading(button, true, '', true);
    // Keeps the text unchanged while the request runs. It is cleared only on success, so after a
    // failure the user can correct it or try again.
    field.readOnly = true;
    recommend(emails, { quantity: emails.length, source: 'input' })
      .done(() => field.form?.reset())
      .fail(() => highlight(field.form))
      .always(() => {
        field.readOnly = false;
        setBtnLoading(button, false);
      });
  }

  private async _onRecommendContacts(button: HTMLElement) {
    setBtnLoading(button, true, button.textContent, true);
    const restore = () => void setBtnLoading(button, false);
    // Failures of the picker are caught inside and arrive here as undefined, so the branch below
    // can restore the button.
    const email = await pickEmailAddress();
    if (email) recommend([email], { quantity: '1', source: 'contacts' }).always(restore);
    else restore();
  }
}

/**
 * The empty last argument replaces the base class's default CSS classes.
 */
export const recommendPage = new RecommendPage('recommend', we.i18n.get('recommend.title'), '');

declare global {
  interface WeUi {
    recommend?: RecommendPage;
  }
}
// Hands out the same instance as the export above.
zura.deploy('we.ui.recommend', () => recommendPage);
