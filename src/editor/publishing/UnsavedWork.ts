/**
 * Keeps what is in the editor on the device, so that its writer can go on after the phone has closed the app, or after
 * the app has reloaded. Uploads are not kept.
 */
import { joinMarkup, markup } from '~/foundation/app/markup';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { forgetAttempts } from '~/foundation/server/api/createOnce';
import { hasSessionEnded } from '~/foundation/server/session/signOut';
import { DraftStore } from '~/foundation/state/storage/DraftStore';
import { getStoredSize, hasRoom } from '~/foundation/state/storage/hasRoom';
import { isAppReloading } from '~/foundation/state/storage/isAppReloading';
import { formatDate } from '~/ui/util/text/dates';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import type { FormContents } from '../FormContents';
import type { Form } from '../form/Form';
import type { PostAttempts } from './createPost';
import type { EditingState } from './EditingState';
import type { ToolbarState } from './toolbar/ToolbarState';

export interface Work {
  /** With the record as it was loaded: saving and the check for a newer version compare with it. */
  state: EditingState;
  contents: FormContents;
  additionalData?: { showPageBackground?: boolean };
  settings?: ToolbarState;
  /** Finds a new post that has been created although its response was lost. */
  attempts: PostAttempts;
  /** It was being saved, but no response has arrived. */
  mayBeSaved?: boolean;
  /** When its writer last typed something, which may be long before it was stored. */
  editedAt?: number;
}

interface Session extends Omit<Work, 'contents' | 'mayBeSaved' | 'editedAt'> {
  readonly editor?: Form;
  /** After saving. */
  readonly isFinished: boolean;
  hasChanged(): boolean;
  /**
   * Whether something could be lost: running uploads and the input of open dialogs are not kept, and changed settings
   * only with a text.
   */
  hasOtherChanges(): boolean;
}

const storageKey = 'editor-drafts';
const RETRY_DELAY = 50;

const getEditorID = ({ _postID, _channelID, _installationID, _menuItemID }: EditingState) =>
  _postID ? `post/${_postID}` : _channelID ? `new/${_channelID}` : `page/${_installationID ?? _menuItemID}`;

/** To compare what was written. An empty field may be "" or null. */
const serialize = ({ contents, additionalData, settings }: Partial<Work>) =>
  JSON.stringify([contents, additionalData, settings], (_key, value) => value || undefined);

/** Resolves to undefined if the user closes the question: only the button discards something. */
function ask(editedAt: number, mayBeSaved?: boolean): Promise<'continue' | 'discard' | undefined> {
  const texts = [we.i18n.getMarkup('editor.unsaved.time', [formatDate(editedAt, { relative: true })])];
  if (mayBeSaved) texts.push(we.i18n.get('editor.unsaved.may-be-published'));
  return new Promise(resolve => {
    new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('editor.unsaved.title'),
        content: joinMarkup(texts.flatMap(text => [markup`<p>`, text, markup`</p>`])),
        cancelButtonText: we.i18n.get('dialog.discard.ok'),
        okButtonText: we.i18n.get('editor.unsaved.continue'),
        isUnasked: true,
      },
      () => resolve('continue'),
      event => resolve(event?.type === 'click' ? 'discard' : undefined),
    );
  });
}

export class UnsavedWork {
  mayBeSaved = false;
  /** After a single sign-on elsewhere, the user's id is no longer known. */
  private readonly userID = we.authMgr.getUserId();
  private readonly editorID: string;
  /** Other tabs may be editing the same post, so each session has a draft of its own. */
  private id: string;
  /** The size of the stored draft, or 0. */
  private keptSize = 0;
  private editedAt?: number;
  /** What other tabs have saved is not offered again. An earlier version is, as it may exist only here. */
  private readonly savedElsewhere: string[] = [];
  private readonly saves: BroadcastChannel;
  private isDisposed = false;
  private readonly pauseID = AppVisibility.subscribeToPause(() => this.keep());

  constructor(private readonly session: Session) {
    this.editorID = `${getEditorID(session.state)}/`;
    this.id = `${this.editorID}${Date.now()}`;
    this.saves = new BroadcastChannel(`${storageKey}/${this.userID}/${this.editorID}`);
    this.saves.onmessage = ({ data }: MessageEvent<string>) => {
      this.savedElsewhere.push(data);
      // The other tab has deleted it.
      if (!this.drafts.get(this.id)) this.keptSize = 0;
    };
    window.addEventListener('pagehide', this.keep);
    window.addEventListener('beforeunload', this.warnBeforeUnload);
  }

  /** Returns the work of an earlier session, with which the user goes on, or null if the user has not decided. */
  async resume(): Promise<Work | null | undefined> {
    // An overlay takes the focus once it has opened.
    while (NavigationMgr.isTransitioning) await new Promise(resolve => setTimeout(resolve, RETRY_DELAY));
    if (this.isDisposed) return null;
    for (let found = this.findEarlier(); found; found = this.findEarlier()) {
      const answer = await ask(found.editedAt, this.drafts.get(found.id)?.mayBeSaved);
      if (!answer) return null;
      // Another tab may have saved it meanwhile.
      const work = this.drafts.get(found.id);
      if (!work) continue;
      if (answer === 'discard') {
        this.deleteCopies(work);
        this.forgetAttempts(work.attempts);
      } else {
        this.editedAt = work.editedAt ??= found.editedAt;
        // The tab in which it was written may still be open, and then keeps its own text under the former id.
        if (!this.drafts.save(this.id, work, found.id)) this.id = found.id;
        this.deleteCopies(work);
        this.keptSize = getStoredSize(JSON.stringify(work));
        this.mayBeSaved = !!work.mayBeSaved;
        return work;
      }
    }
    return undefined;
  }

  /** Call it when the form is complete. */
  watchEdits(form: HTMLElement) {
    form.addEventListener('input', () => {
      this.editedAt = Date.now();
    });
  }

  /**
   * Returns whether a reload loses nothing. Without enough room, the former draft stays. After a sign-out, nothing may be
   * stored any more.
   */
  keep = (): boolean => {
    const { session, mayBeSaved, editedAt } = this;
    const { editor, state, additionalData, settings, attempts } = session;
    if (this.isDisposed || hasSessionEnded() || session.isFinished) return true;
    // Also updates the values that `hasChanged` compares.
    const contents = editor?.getUnsavedContents();
    const isSaved = this.savedElsewhere.includes(serialize({ contents, additionalData, settings }));
    if (!contents || !editor?.hasChanged(true) || isSaved) {
      this.deleteDraft();
      return !session.hasOtherChanges();
    }
    const work = { state, contents, additionalData, settings, attempts, mayBeSaved, editedAt };
    const size = getStoredSize(JSON.stringify(work));
    if (!hasRoom(size - this.keptSize) || !this.drafts.save(this.id, work)) return false;
    this.keptSize = size;
    return !session.hasOtherChanges();
  };

  /** Call it when the work is saved or discarded. */
  forget() {
    const { editor, additionalData, settings, attempts, isFinished } = this.session;
    const work = { contents: editor?.getUnsavedContents(), additionalData, settings };
    this.deleteDraft();
    this.deleteCopies(work);
    if (!isFinished) this.forgetAttempts(attempts);
    else if (!this.isDisposed) this.saves.postMessage(serialize(work));
  }

  /** Call it as soon as the editor closes: from then on, nothing is kept. */
  dispose() {
    this.isDisposed = true;
    this.saves.close();
    AppVisibility.unsubscribe(this.pauseID);
    window.removeEventListener('pagehide', this.keep);
    window.removeEventListener('beforeunload', this.warnBeforeUnload);
  }

  findEarlier = () => this.drafts.find(this.editorID).at(-1);

  /** A tab from which the user went on may have stored its text once more when it was closed. */
  private deleteCopies(work: Partial<Work>) {
    const contents = serialize(work);
    for (const { id } of this.drafts.find(this.editorID))
      if (id !== this.id && serialize(this.drafts.get(id) ?? {}) === contents) this.drafts.save(id);
  }

  private deleteDraft() {
    if (this.keptSize) this.drafts.save(this.id);
    this.keptSize = 0;
  }

  /** From now on, the same contents are another post. Other tabs may have attempts of their own. */
  private forgetAttempts(attempts?: PostAttempts) {
    const { _channelID } = this.session.state;
    if (attempts?.bodies.length && _channelID) forgetAttempts(_channelID);
  }

  /** The editor itself has what a full storage refuses, so no store needs to remember it. */
  private get drafts() {
    return new DraftStore<Work>(storageKey, this.userID);
  }

  /** Covers cases in which the app cannot ask: a reload, a closed tab, and Back in a phone's browser. */
  private warnBeforeUnload = (event: Event) => {
    const isSafe = this.keep() && isAppReloading();
    if (!isSafe && this.session.hasChanged() && !hasSessionEnded()) event.preventDefault();
  };
}
