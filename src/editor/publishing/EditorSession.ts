/** One editing session: loads a post or page, creates its form and toolbar, and saves, unpublishes or deletes it. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import { isLost } from '~/foundation/server/api/createOnce';
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Installation, Post } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { signInOffer } from '~/foundation/server/signInOffer';
import { resolvePageSetting } from '~/navigation/usePageBackground';
import { copy } from '~/ui/util/common';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { hasUnsavedInput } from '~/ui/widgets/dialog/unsavedInput';
import { Growl } from '~/ui/widgets/growl/Growl';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { EditorContentType } from '../EditorContentType';
import type { FormChangeSet, FormContents } from '../FormContents';
import { Form } from '../form/Form';
import { RichTextField } from '../richtext/RichTextField';
import { getDataByContentType } from '../util/outdated';
import { announceChange } from './announceChange';
import { confirmNotification } from './confirmNotification';
import { createPost, type PostAttempts } from './createPost';
import {
  DEFAULT_POST_TYPE,
  type EditingState,
  hasChannelRight,
  loadState,
  needsLoading,
} from './EditingState';
import type { EditorFrame } from './EditorFrame';
import { OutdatedContentGuard } from './OutdatedContentGuard';
import { omitStillEmpty } from './omitStillEmpty';
import { type EditorSaveAction, planSave, type SaveSettings } from './planSave';
import { renderPostOptions } from './renderPostOptions';
import { showBlocked, showSaving, showSuccess } from './saveFeedback';
import { Toolbar } from './toolbar/Toolbar';
import { UnsavedWork, type Work } from './UnsavedWork';

/** In ms. How long the editor stays open after saving. */
const CLOSE_DELAY = { mobile: 1000, desktop: 350 };

/**
 * The target may be an icon inside the button, hence closest(). The lookup relies on target
 * because currentTarget is null once dispatch has ended, and _save gets here only after awaiting.
 * Yields null without an event.
 */
const getButton = (event?: Event) =>
  event?.target instanceof Element ? event.target.closest('button') : null;
const getContents = (record?: Post | Installation | null) => record?.contents as FormContents | undefined;

/**
 * The phase governs what may run. A save goes from "editing" through "checking", if there is a
 * guard, back to "editing", then to "saving", and ends in "finished" or, after a failure, in
 * "editing" again. Closing also sets "finished", so code that resumes after an await must look at
 * the phase before it touches the form.
 */
export class EditorSession {
  editor?: Form;
  private toolbar?: Toolbar;
  /** Page settings reported by the form. */
  additionalData?: Work['additionalData'];
  /**
   * The call most recently passed to send(), or null. It makes the session busy, and is what gets
   * aborted on closing.
   */
  private _apiCall: object | null = null;
  /** "finished" after a successful save or deletion, so that another click does not create a second post. */
  private phase: 'editing' | 'checking' | 'saving' | 'finished' = 'editing';
  /** The form is also blocked while its editors are starting; after that, only during uploads. */
  private hasStarted = false;
  private closeTimer?: ReturnType<typeof setTimeout>;
  /**
   * Stays undefined without the feature flag; passes() then lets saving and deleting go on at
   * once.
   */
  private readonly outdatedGuard?: OutdatedContentGuard;
  /**
   * Handed to createPost and stored with the unsaved work. start() replaces it with the attempts
   * of resumed work, so that these outlast a reload.
   */
  attempts: PostAttempts = { bodies: [] };
  readonly unsaved: UnsavedWork;

  constructor(
    public state: EditingState,
    readonly frame: EditorFrame,
    private readonly close: () => void,
  ) {
    if (FlagMgr.has(FeatureFlag.OUTDATED_CONTENT_WARNING))
      this.outdatedGuard = new OutdatedContentGuard(this);
    // Reads the ids in the state immediately to build the key of its drafts, so the state must be
    // set by now.
    this.unsaved = new UnsavedWork(this);
  }

  /**
   * Also true once the session is disposed of, whether or not anything was saved.
   */
  get isFinished() {
    return this.phase === 'finished';
  }

  get settings() {
    return this.toolbar?.choices;
  }

  /**
   * Covers the time before the form exists, and any request made through send(), including the
   * guard's check for a newer version.
   */
  get isBusy() {
    return !this.editor || !!this._apiCall || this.phase !== 'editing';
  }

  async start() {
    // Meanwhile, the rich-text editor loads. The field reports a failure, and tries again.
    if (this.state._postType !== 'pictures') import('../richtext/createEditor').catch(() => undefined);
    // Three outcomes: undefined means there is nothing to resume, so the record is used or loaded;
    // null means the user closed the question undecided, so the editor closes and the draft stays;
    // otherwise the stored work brings its own state, and nothing is loaded.
    const work = this.unsaved.findEarlier() && (await this.unsaved.resume());
    if (work === null) return this.close();
    const state = work?.state ?? (needsLoading(this.state) ? await this.loadLatest() : this.state);
    // The editor may have been closed during the awaits above; a form created now would never be
    // disposed of.
    if (this.isFinished) return;
    if (!state) {
      this.frame.scroller.append(createBlankSlate(we.i18n.get('feed.error'), () => void this.start()));
      return;
    }
    // Must precede rendering, which takes the record and the post type from the state.
    this.state = state;
    if (work) this.attempts = work.attempts;
    this._renderContent(work);
  }

  hasChanged(): boolean {
    return !this.isFinished && (this.hasOtherChanges() || !!this.editor?.hasChanged());
  }

  /** Running uploads, changes in the toolbar, and what has been entered in a dialog above the editor. */
  hasOtherChanges(): boolean {
    // A form that is still starting is blocked as well, but has nothing to lose yet.
    const isUploading = this.hasStarted && this.editor?.isBlocked();
    return !!(isUploading || this.toolbar?.hasChanged() || hasUnsavedInput());
  }

  /**
   * Reports a failure itself and resolves to undefined. It leaves this.state alone, because the
   * guard compares the result with the version on which the user's changes are based.
   */
  async loadLatest(): Promise<EditingState | undefined> {
    const spinner = new Spinner({ parent: this.frame.content });
    try {
      return await loadState(this.state, this.send);
    } catch (error) {
      defaultOnError(error as ApiError);
      return undefined;
    } finally {
      spinner.wrapper.remove();
    }
  }

  showLatest(record: Post | Installation) {
    // Has to come before the form is refreshed: it reads the form's contents to find and delete
    // other drafts with the same text.
    this.unsaved.forget();
    announceChange(record);
    this.editor?.refreshContents(getContents(record));
    this.editor?.applyChanges(getContents(record));
    // Later checks for a newer version compare with this record, so it must replace the one the
    // user started from.
    this.state = { ...this.state, [this.isPost ? '_postData' : '_installationData']: copy(record) };
    const { _postData, _channelData } = this.state;
    if (this.toolbar?.widget) this.toolbar.update({ ..._postData, channel: _channelData });
  }

  /**
   * Runs up to twice for one click: if a notification has to be confirmed, the first run ends
   * there, and the confirmation starts again from the top with isConfirmed set. The guard then
   * does not repeat its question if the user has already chosen to overwrite.
   */
  _save = async (
    event?: Event,
    settings?: SaveSettings,
    isConfirmed = false,
    signal?: AbortSignal,
  ): Promise<void> => {
    // passes() sets the phase to "checking" before it waits, so a second click during the check
    // fails canStart and cannot start a second save.
    if (!this.canStart || !(await this.passes(this.outdatedGuard?.confirmSave(isConfirmed)))) return;
    // Who has gone on in a dialog above the editor, such as the source code, saves later: this would close it, too.
    if (signal?.aborted || hasUnsavedInput()) return;
    const { editor, toolbar } = this;
    // Compares with false because a page without a toolbar yields undefined, which must not
    // prevent saving.
    if (!editor?.checkRequiredFields() || toolbar?.checkRequiredInputs() === false) return;
    if (editor.isBlocked()) {
      new Growl(we.i18n.get('editor.pending-operation'), { type: 'warning' });
      return;
    }
    const mayNotify = hasChannelRight(this.state, AccessRight.CONTENT);
    const push = mayNotify && toolbar?.getPushSettings();
    if (push && !isConfirmed) return confirmNotification(push, () => void this._save(event, settings, true));

    const { isPost, record } = this;
    const getToolbarSettings = (keepPublication: boolean) => toolbar?.getUpdatedSettings(keepPublication);
    const { fields, action } = planSave({ isPost, record, settings, getToolbarSettings, mayNotify });
    // Spreading undefined adds nothing, so a config is sent only if the form has reported a
    // setting.
    const config = this.additionalData && { config: { ...this.additionalData } };
    const contents = omitStillEmpty(editor.getUpdatedContents(), getContents(record));
    const call = this.startSaveCall({ contents, ...fields, ...config });
    if (!call) return;
    // Set before the response is awaited: if the app is closed in between, the stored draft
    // records that the work may have reached the server, and the next session says so when it
    // offers the draft.
    this.unsaved.mayBeSaved = true;
    const button = getButton(event) ?? this.frame.saveButton;
    await this.submit(call, showSaving(button, !record), saved => this._afterSave(action, saved), signal);
    // Here, "editing" means that the call has failed, as success and closing both lead to
    // "finished".
    if (this.phase === 'editing' && !signInOffer.isOpen) button?.focus({ preventScroll: true });
  };

  /**
   * The phase changes first, so that a pending submit() treats the aborted call as closing and
   * shows no error. The unsaved work stops listening before the form goes, and stores nothing from
   * then on.
   */
  dispose() {
    this.phase = 'finished';
    clearTimeout(this.closeTimer);
    this._apiCall = we.api.abortCall(this._apiCall);
    this.unsaved.dispose();
    this.outdatedGuard?.dispose();
    this.editor?.dispose();
    this.toolbar?.dispose();
    this.editor = undefined;
    this.toolbar = undefined;
    this.frame.dispose();
  }

  private get isPost() {
    return this.state._contentType === 'post';
  }

  private get record() {
    return getDataByContentType(this.state._contentType, this.state);
  }

  private _renderContent(work?: Work) {
    const { state, frame, isPost } = this;
    const postType = state._postType ?? DEFAULT_POST_TYPE;
    // The form modifies its contents, but the record is shared with all screens that show it.
    const contents = copy(getContents(this.record) ?? {});
    // The type is the singular of the post type: "pictures" becomes "picture_post". Resumed text
    // is passed as the contents, with the record's own contents beside it.
    this.editor = new Form({
      contentType: isPost ? `${postType.slice(0, -1)}_post` : EditorContentType.StaticPage,
      contents: work?.contents ?? contents,
      storedContents: work && contents,
      contentPageLink: state._installationData?.links?.preview?.href ?? '',
      parent: frame.scroller,
      installationConfig: {
        showPageBackground: resolvePageSetting(
          'showPageBackground',
          { installation: state._installationData, menuItem: state._menuItemData },
          true,
        ),
      },
      onAdditionalDataChanged: this._onAdditionalDataChanged,
      onUpdate: () => frame.dialog?.recalcPos(),
      onBlockStateChange: this.onBlockStateChange,
    });
    // The fields do not report their initial blocked state.
    this.editor.onBlockStateChange();
    // The form was configured with the stored page setting, so a resumed choice is applied
    // afterwards. The comparison with undefined lets a resumed false through.
    const { showPageBackground } = work?.additionalData ?? {};
    const text = this.editor.getField('content');
    if (showPageBackground !== undefined && text instanceof RichTextField)
      text.onShowPageBackgroundChange(showPageBackground);

    if (state._postData || state._channelData) {
      this.toolbar = new Toolbar(work?.settings);
      renderPostOptions({
        state,
        toolbar: this.toolbar,
        parent: frame.scroller,
        onUnpublish: this._unpublishPost,
        onDelete: this._deletePost,
      });
    }
    // Input events bubble up to the scroller. Values set by code fire none, so filling the form
    // does not count as typing.
    this.unsaved.watchEdits(frame.scroller);
    frame.dialog?.recalcPos();
  }

  private _onAdditionalDataChanged = (data: Work['additionalData']) => {
    this.additionalData = { ...this.additionalData, ...data };
  };

  onBlockStateChange = () => {
    // Unset until the form's constructor has returned, and again after closing.
    if (!this.editor) return;
    const { saveButton } = this.frame;
    const isBlocked = this.editor.isBlocked();
    // Once true, it stays true: a later upload blocks the form again, but then counts as something
    // that could be lost.
    this.hasStarted ||= !isBlocked;
    if (saveButton && this.phase !== 'saving') showBlocked(saveButton, isBlocked);
  };

  /**
   * An ordinary save with other settings, so it passes the same checks and also sends the changed
   * contents.
   */
  private _unpublishPost = (event: Event | undefined, signal: AbortSignal) =>
    this._save(event, { publish: false, unpublish: null }, false, signal);

  private _deletePost = async (event: Event | undefined, signal: AbortSignal) => {
    const { _postID: id } = this.state;
    if (!id || !this.canStart) return;
    const button = getButton(event);
    setBtnLoading(button, true, `${button?.textContent}...`, true);
    // finishCheck() only waits, so this stops when the editor has been closed or the user has
    // given up.
    if (!(await this.passes(this.outdatedGuard?.finishCheck())) || signal.aborted) return;
    const finish = () => this._afterSave('delete', { deleted: true, id } as Post);
    await this.submit(
      ignoreGone(this.send(we.api.deleteArticle(id))),
      () => setBtnLoading(button, false),
      finish,
      signal,
    );
    // After an abort, submit() has returned to "editing". Only an error saying that the post is
    // gone completes the deletion; if the post is still there, or the request fails otherwise, the
    // editor stays open.
    if (!signal.aborted) return;
    // The server may have deleted it all the same.
    new NewsApi().getPost(id).catch(error => {
      if (!isGone(error)) return;
      this.phase = 'finished';
      this.unsaved.forget();
      finish();
    });
  };

  /** The check that begins when the user returns to the app delays saving and deleting, but does not prevent them. */
  private get canStart() {
    // The guard's request makes isBusy true while the phase is still "editing", which is the one
    // busy state let through. During "checking" or "saving" this is false.
    return !this.isBusy || (this.phase === 'editing' && !!this.outdatedGuard?.isChecking);
  }

  private async passes(check?: Promise<boolean>): Promise<boolean> {
    if (!check) return true;
    this.phase = 'checking';
    const passes = await check;
    // The editor was closed meanwhile.
    if (this.phase !== 'checking') return false;
    // Restored even if the check says no, so that the user can go on editing and save again.
    this.phase = 'editing';
    return passes;
  }

  /**
   * An existing post or page is updated; only a state with neither id, but with a channel, creates
   * a post. Without any of the three ids nothing is sent, and _save stops.
   */
  private startSaveCall(body: { contents: FormChangeSet }): Promise<Post | Installation> | undefined {
    const { _postID, _installationID, _channelID } = this.state;
    if (_postID) return this.send(we.api.updateArticle(_postID, body));
    if (_installationID) return this.send(we.api.updateInstallation(_installationID, body));
    return _channelID ? createPost(_channelID, body, this.attempts, this.send) : undefined;
  }

  /**
   * Disables the form while the call is running: further input would not be saved, because the editor closes
   * afterwards. Aborting the signal gives up a stalled call, which may still reach the server.
   */
  private async submit<Result>(
    call: Promise<Result>,
    endLoading: () => void,
    onSuccess: (result: Result) => void,
    signal?: AbortSignal,
  ) {
    const { scroller } = this.frame;
    this.phase = 'saving';
    scroller.inert = true;
    // Reads _apiCall when the signal fires, so it aborts the call running at that moment.
    signal?.addEventListener('abort', () => we.api.abortCall(this._apiCall));
    let result: Result;
    try {
      result = await call;
    } catch (error) {
      // The editor was closed during the call, so there is nobody to tell and no form to enable.
      if (this.phase !== 'saving') return;
      const failure = signal?.aborted ? { type: ClientErrorType.badConnection } : (error as ApiError);
      defaultOnError(failure);
      // Can only turn true into false: the doubt remains if the response was lost, and ends if the
      // failure is definite.
      this.unsaved.mayBeSaved &&= isLost(failure);
      this.phase = 'editing';
      scroller.inert = false;
      return;
    } finally {
      endLoading();
    }
    // Must precede forget(), which tells other tabs what was saved if the session is finished, but
    // otherwise drops the attempts to create the post. The form stays inert until it closes.
    this.phase = 'finished';
    this.unsaved.forget();
    onSuccess(result);
  }

  /**
   * this.record is still the version from before the save. If that was published and the response
   * to a plain "save" is not, the message is "save-unpublished". Without an action, no message
   * appears.
   */
  private _afterSave(action: EditorSaveAction | undefined, record: Post | Installation) {
    this.closeTimer = setTimeout(this.close, App.isMobile ? CLOSE_DELAY.mobile : CLOSE_DELAY.desktop);
    this.editor?.applyChanges(getContents(record));
    announceChange(record);
    // A colleague has unpublished it meanwhile, so the screen that showed it closes.
    const isWithdrawn = action === 'save' && !!this.record?.published && !record.published;
    if (action) showSuccess(isWithdrawn ? 'save-unpublished' : action);
  }

  private send = async <Result>(call: ApiCall<Result>): Promise<Result> => {
    this._apiCall = call;
    try {
      return await call;
    } finally {
      // A newer call may have taken the place of this one; clearing it would make the session look
      // idle while that call is running.
      if (this._apiCall === call) this._apiCall = null;
    }
  };
}
