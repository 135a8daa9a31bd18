/** Deletes the user's account after they have typed a confirmation. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { defaultOnError, highlight, setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';
import { Growl } from '~/ui/widgets/growl/Growl';
import '~/ui/widgets/inputs/inputGroup.css';

/**
 * Opens a dialog in which the user has to type a given word before the account is deleted. The OK
 * callback checks the word, puts the button into its loading state and sends the request, while
 * the dialog is kept open for as long as that runs. An error makes the button usable again for
 * another try.
 */
const FIELD_ID = 'deleteAccountTextField';

const track = (type: string) =>
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.DELETE_ACCOUNT, { type });

export function confirmAccountDeletion() {
  // Checked before tracking, so a simulated session neither counts as an attempt nor sees the
  // dialog.
  if (we.simulated) return void new Growl(we.i18n.get('error.callNotAllowedInSimulatedMode'));
  track('attempted');
  const word = we.i18n.get('settings.account.delete.placeholder');
  const okButtonText = we.i18n.get('settings.account.delete.ok');

  const content = domUtil.createEl('div');
  const warning = we.i18n.get('settings.account.delete.text', [word, okButtonText]);
  content.append(createTextEl('label', '', warning, { for: FIELD_ID }));
  const group = domUtil.createEl('div', 'input-group attention with-icon', null, null, content);
  group.append(createIcon(IconChar.attention));
  const attributes = {
    id: FIELD_ID,
    type: 'text',
    placeholder: word,
    'aria-label': word,
    autocomplete: 'off',
  };
  const field = domUtil.createEl('input', null, null, attributes, group);

  function deleteAccount() {
    // The comparison is exact, including case and spaces. A mismatch only highlights the field and
    // leaves the dialog open.
    if (field.value !== word) return highlight(group);
    const button = dialog.widget.querySelector<HTMLElement>('.ok-button');
    const busyText = App.isCompact ? '' : we.i18n.get('settings.account.delete.loading');
    // If the button does not enter its loading state, nothing is tracked or sent.
    if (!setBtnLoading(button, true, busyText, true)) return;
    track('finished');
    keepOpenWhile(we.api.deleteAccount(), dialog).fail(error => {
      defaultOnError(error);
      setBtnLoading(button, false);
    });
  }

  // `deleteAccount` refers to this constant but runs only on a click, after it has been assigned.
  // With `autoHide` off, cancelling has to hide the dialog explicitly.
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      headline: we.i18n.get('settings.account.delete.headline'),
      content,
      cssClass: 'delete-account',
      okButtonText,
      okButtonClass: 'negative',
      cancelButtonText: we.i18n.get('settings.account.delete.cancel'),
      autoHide: false,
      nativeUI: false,
    },
    deleteAccount,
    () => dialog.hide(),
  );
}
