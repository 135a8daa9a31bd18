/** The form of the user's own profile: growing text fields, validation, and saving of all changes in one request. */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import { domUtil } from '~/foundation/app/domUtil';
import { type GrowlMessage, GrowlType } from '~/foundation/app/growlStore';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import type { User } from '~/foundation/server/records';
import { hasSessionEnded } from '~/foundation/server/session/signOut';
import { DraftStore } from '~/foundation/state/storage/DraftStore';
import { isAppReloading } from '~/foundation/state/storage/isAppReloading';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { isURL } from '~/ui/util/text/urls';
import { highlight, setBtnLoading } from '~/ui/util/ui/feedback';
import { blur } from '~/ui/util/ui/focus';
import { emailValidation } from '~/ui/util/ui/links';
import { name } from '~/ui/util/ui/people';
import { Growl } from '~/ui/widgets/growl/Growl';
import { getFieldLabel } from '../profileFields';
import type { ShownField } from './fieldRules';
import { type ProfileInput, renderEditableField } from './renderStringField';

/**
 * Compares the text of each input with the last saved text and sends only the differences, as one
 * `updateUser` request. `savedTexts` is the reference both for these changes and for the drafts
 * that outlive a failed save. `shownForm` and `lastSave` belong to the module, so a save begun in
 * a closed form still updates the form that is open now, and saves of different forms queue up.
 * The owner calls `addField` for each field, `resizeTextAreas` once the form is in the document,
 * and `dispose` at the end.
 */
type ChangeSet = Record<string, string | null>;

export interface SavedProfile {
  hasChanges: boolean;
  hasNewName: boolean;
}

const INVALID_PARAMETER = 4003;

interface UnsavedText {
  text: string;
  /** The text before the change. If it has been changed elsewhere since, the newer one counts. */
  former: string;
}

/** Texts by slug that could not be saved: after a failure, or because the session has ended. */
const drafts = new DraftStore<{ texts: Record<string, UnsavedText> }>('profile-draft');
/**
 * One fixed key is enough, since only the signed-in user's own profile is edited here. A later
 * form therefore finds the draft of an earlier one.
 */
const DRAFT_ID = 'me';

/** The profile can be closed and opened again while it is being saved. */
let shownForm: ProfileForm | undefined;
/** Requests follow each other, so that the last change wins. */
let lastSave: DeferredPromise<unknown> = Deferred.when();

export class ProfileForm {
  readonly element = domUtil.createEl('form', '', null, { role: 'form', novalidate: '' });
  readonly submitButton = createTextEl('button', 'default', we.i18n.get('profile.info.save'), {
    type: 'submit',
  });
  /** Keyed by slug, in rendering order. */
  private readonly profileInputs = new Map<string, ProfileInput>();
  /** Initial or last saved texts. Only fields that differ from them are sent. */
  private readonly savedTexts = new Map<string, string>();
  /**
   * True between a resize event and the next animation frame, so that a burst of events leads to
   * one measurement.
   */
  private resizing = false;

  constructor(private readonly onSaved: (saved: SavedProfile) => void) {
    this.element.addEventListener('submit', event => this._onSubmit(event));
    // Typing alone creates no draft. Once there is one, it has to follow the inputs, or a reopened
    // form would bring back outdated text.
    this.element.addEventListener('input', () => drafts.get(DRAFT_ID) && this.keepDraft());
    window.addEventListener('resize', this.onWindowResize);
    window.addEventListener('pagehide', this.onPageHide);
    shownForm = this;
  }

  addField(shown: ShownField) {
    const { group, input } = renderEditableField(shown);
    const { slug } = shown.field;
    // Read before a draft is filled in; otherwise the draft would count as saved and would never
    // be sent. Taking it from the input also keeps mere clean-up by `readText` from looking like a
    // change.
    const saved = readText(input);
    this.profileInputs.set(slug, input);
    this.savedTexts.set(slug, saved);
    const draft = drafts.get(DRAFT_ID)?.texts[slug];
    // With a draft from "Nord" to "West", the input shows "West" as long as the saved text is
    // still "Nord". If that has become "Ost", the draft is ignored.
    if (draft?.former === saved) input.value = draft.text;
    this.element.append(group);
    if (!(input instanceof HTMLTextAreaElement)) return;
    input.addEventListener('input', () => fitHeight(input));
    input.addEventListener('keydown', event => {
      // While an input method is composing, Enter confirms the composition and must not submit.
      if (event.key !== 'Enter' || event.isComposing) return;
      event.preventDefault();
      const inputs = [...this.profileInputs.values()];
      // The map keeps insertion order, so this is the next field on screen. After the last field
      // it is undefined, and Enter submits.
      const next = App.isAndroid ? inputs[inputs.indexOf(input) + 1] : undefined;
      if (next) next.focus();
      else this.submitButton.click();
    });
  }

  /**
   * Needed after values are set by code or the width changes, as neither fires an input event.
   */
  resizeTextAreas() {
    for (const input of this.profileInputs.values())
      if (input instanceof HTMLTextAreaElement) fitHeight(input);
  }

  dispose() {
    // A new form may have registered itself before the old one is disposed of, and must stay
    // registered. A running save is not cancelled.
    if (shownForm === this) shownForm = undefined;
    window.removeEventListener('resize', this.onWindowResize);
    window.removeEventListener('pagehide', this.onPageHide);
  }

  /** The app reloads by itself for a new sign-in. After a sign-out, nothing may be stored any more. */
  private readonly onPageHide = () => {
    if (!hasSessionEnded() && isAppReloading()) this.keepDraft();
  };

  private readonly onWindowResize = () => {
    if (this.resizing) return;
    this.resizing = true;
    requestAnimationFrame(() => {
      this.resizing = false;
      this.resizeTextAreas();
    });
  };

  /**
   * Prevents the browser's own submission first, so that no early return leads to a page load. The
   * disabled button also serves as the sign that this form is already being saved.
   */
  private _onSubmit(event: Event) {
    event.preventDefault();
    const user = we.authMgr.getUser();
    const button = this.submitButton;
    if (!user || button.disabled) return;
    if (App.isTouchDevice) blur();
    const changes = this.readChanges();
    this.resizeTextAreas();
    // An emptied name arrives as null, already marked by `readChanges`, and stops the save here.
    // An unchanged name is undefined and passes.
    if (!changes || changes.firstName === null || changes.lastName === null) return;

    // Stored before the request, so that the texts survive a failure or a reload in between.
    this.keepDraft();
    setBtnLoading(button, true, we.i18n.get('profile.info.loading'), true);
    const formerName = name(user);
    const save = () => we.api.updateUser('me', { profile: changes });
    // `save` is passed for both outcomes: a failed earlier request must not keep this one from
    // being sent.
    const call = lastSave.then(save, save) as ApiCall<User>;
    lastSave = call;
    call
      .done(saved => {
        // The form on screen may be a newer one than `this`, or there may be none. Without this,
        // it would go on comparing with outdated texts.
        shownForm?.takeSaved(changes);
        // The next save may fail.
        if (lastSave === call) drafts.save(DRAFT_ID);
        new Growl(we.i18n.get('profile.info.done'), { type: GrowlType.Success });
        this.onSaved({ hasChanges: Object.keys(changes).length > 0, hasNewName: name(saved) !== formerName });
      })
      .fail(error => new Growl(describeFailure(error, changes)))
      .always(() => {
        setBtnLoading(button, false);
        // Disabled, it has lost the focus. Meanwhile, the user may have gone on to another field.
        if (document.activeElement === document.body) button.focus();
      });
  }

  /**
   * The changes hold stored text, while `savedTexts` is compared with plain text, hence the
   * conversion. The inputs are left alone, so text typed during the save still counts as a change.
   */
  private takeSaved(changes: ChangeSet) {
    for (const [slug, value] of Object.entries(changes)) this.savedTexts.set(slug, toPlainText(value));
  }

  private keepDraft() {
    const texts: Record<string, UnsavedText> = {};
    for (const [slug, input] of this.profileInputs) {
      const text = readText(input);
      const former = this.savedTexts.get(slug) ?? '';
      if (text !== former) texts[slug] = { text, former };
    }
    // Without differences, undefined is stored instead of an empty record, so the input listener
    // no longer finds a draft.
    drafts.save(DRAFT_ID, Object.keys(texts).length ? { texts } : undefined);
  }

  /** Returns undefined if a value is invalid. */
  private readChanges(): ChangeSet | undefined {
    const changes: ChangeSet = {};
    for (const [slug, input] of this.profileInputs) {
      // Clears the mark of an earlier attempt before the value is checked again.
      input.removeAttribute('aria-invalid');
      const text = readText(input);
      input.value = text;
      // Empty text skips the format check, so that an e-mail or web address can be removed.
      const formatError = text && getFormatError(input.dataset.format, text);
      if (formatError) {
        highlightWrongInput(input, { type: formatError });
        return undefined;
      }
      if (text === this.savedTexts.get(slug)) continue;
      // Does not end the loop. The null set below tells `_onSubmit` to stop.
      if (!text && (slug === 'firstName' || slug === 'lastName'))
        highlightWrongInput(input, we.i18n.get(`profile.update.${slug}.empty`));
      changes[slug] = text ? toStoredText(text) : null;
    }
    return changes;
  }
}

/**
 * Each line-break character becomes a space, so "a\r\nb" turns into "a", two spaces and "b".
 */
const readText = (input: ProfileInput) => input.value.replace(/[\r\n]/g, ' ').trim();

function fitHeight(area: HTMLTextAreaElement) {
  // Collapsed first, because `scrollHeight` is never less than the visible height and the area
  // could not shrink otherwise. It leaves out the borders: 40 px of content with 2 px of borders
  // gives 42 px.
  area.style.height = '0';
  const borders = area.offsetHeight - area.clientHeight;
  area.style.height = `${area.scrollHeight + borders}px`;
}

function getFormatError(format: string | undefined, value: string): string | undefined {
  if (format === 'email' && !emailValidation.test(value)) return 'InvalidMailAddressException';
  return format === 'uri' && !isURL(value) ? 'InvalidURLException' : undefined;
}

function highlightWrongInput(input: ProfileInput, message: GrowlMessage) {
  input.setAttribute('aria-invalid', 'true');
  input.scrollIntoView?.({ block: 'nearest' });
  highlight(input.parentElement);
  highlight(input);
  new Growl(message);
}

/** Returns an error message that names the rejected field. */
function describeFailure(error: ApiError, changes: ChangeSet): GrowlMessage {
  const slug = error.identifier === INVALID_PARAMETER ? error.extended?.parameterName : undefined;
  // The field is named only if this save sent a text for it. Otherwise the error itself is the
  // message.
  if (typeof slug !== 'string' || !changes[slug]) return error;
  const { title } = getFieldLabel(we.authMgr.getBranchProfileFields()[slug] ?? { slug });
  return error.extended?.cause === 'length'
    ? we.i18n.getMarkup('error.InvalidParameterException.profile.length', title)
    : we.i18n.getMarkup('error.InvalidParameterException.profile', title);
}
