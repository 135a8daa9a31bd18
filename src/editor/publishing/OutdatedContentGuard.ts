/** Warns, before saving and when the app resumes, if somebody else has saved the post or page meanwhile. */
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { whenTypingPauses } from '~/foundation/runtime/userActivity';
import type { Installation, Post } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { getTopmostDialog } from '~/ui/widgets/dialog/openDialogs';
import {
  getDataByContentType,
  isOutdatedContent,
  outdatedContentDialogContent,
  outdatedContentDialogSaveItems,
  outdatedContentDialogSavePostRender,
} from '../util/outdated';
import type { EditingState } from './EditingState';

/** In ms. A pressed button has opened its own dialog by then, such as "Discard changes?". */
const DIALOG_DELAY = 300;

interface GuardedSession {
  readonly state: EditingState;
  /** On a desktop, the editor is a dialog itself. */
  readonly frame: { readonly dialog?: Dialog };
  readonly isBusy: boolean;
  /** Resolves to undefined if the request fails. */
  loadLatest(): Promise<EditingState | undefined>;
  /** Discards the user's changes and shows the record. */
  showLatest(record: Post | Installation): void;
}

const getCssClass = (occasion: string) =>
  classNames('outdated-editor-warning', occasion, we.minimalUI && 'bottom-dialog');

export class OutdatedContentGuard {
  private _latest?: EditingState;
  private _outdatedContentDialog?: Dialog;
  private readonly _appResumeHandlerID = AppVisibility.subscribeToResume(() => void this._handleAppResume());
  /** The user has chosen to overwrite the newer version, and is not asked again when saving continues. */
  private isOverwriting = false;
  private check?: Promise<boolean>;

  constructor(private readonly session: GuardedSession) {}

  get isChecking() {
    return !!this.check;
  }

  /** Always resolves to true. */
  async finishCheck(): Promise<boolean> {
    await this.check;
    return true;
  }

  async confirmSave(isRestart: boolean): Promise<boolean> {
    if (this._outdatedContentDialog) return false;
    if (isRestart && this.isOverwriting) return true;
    this.isOverwriting = false;
    if (!(await this._shouldConfirmOutdatedContent())) return true;
    const choice = await this._confirmOutdatedContentOnSave();
    if (choice === 'refresh') await this._refreshEditorContent();
    this.isOverwriting = choice === 'save';
    return this.isOverwriting;
  }

  dispose() {
    AppVisibility.unsubscribe(this._appResumeHandlerID);
    this._outdatedContentDialog?.cancel();
  }

  /** Saving joins a check that began when the app resumed. */
  private _shouldConfirmOutdatedContent(): Promise<boolean> {
    this.check ??= this.hasNewerVersion().finally(() => {
      this.check = undefined;
    });
    return this.check;
  }

  private async hasNewerVersion(): Promise<boolean> {
    const { state } = this.session;
    if (!state._postID && !state._installationID) return false;
    if (!this.isOutdated) this._latest = await this.session.loadLatest();
    return this.isOutdated;
  }

  private get isOutdated(): boolean {
    const { state } = this.session;
    return isOutdatedContent(state._contentType, state, this._latest);
  }

  private _confirmOutdatedContentOnSave(): Promise<string | undefined> {
    return new Promise(resolve => {
      const answer = (choice?: string) => {
        this._outdatedContentDialog = undefined;
        resolve(choice);
      };
      this._outdatedContentDialog = new Dialog(
        {
          type: 'select',
          cssClass: getCssClass('on-save'),
          headline: we.i18n.get('editor.outdated.confirm.title.on-save'),
          items: outdatedContentDialogSaveItems(),
        },
        (_event, choice) => answer(choice),
        () => answer('cancel'),
      );
      outdatedContentDialogSavePostRender(this._outdatedContentDialog);
    });
  }

  private async _handleAppResume() {
    if (this._outdatedContentDialog || this.session.isBusy) return;
    if (!(await this._shouldConfirmOutdatedContent())) return;
    await whenTypingPauses();
    await new Promise(resolve => setTimeout(resolve, DIALOG_DELAY));
    // If the user has started to save meanwhile, that asks. Above another dialog, this one would hide its question.
    if (!this.isOutdated || this.session.isBusy || getTopmostDialog() !== this.session.frame.dialog) return;
    const forget = () => {
      this._outdatedContentDialog = undefined;
    };
    this._outdatedContentDialog ??= new Dialog(
      {
        type: 'confirm',
        cssClass: getCssClass('on-app-resume'),
        headline: we.i18n.get('editor.outdated.confirm.title.on-app-resume'),
        content: outdatedContentDialogContent(),
        cancelButtonText: we.i18n.get('editor.outdated.confirm.action.cancel'),
        okButtonText: we.i18n.get('editor.outdated.confirm.action.refresh'),
        isUnasked: true,
      },
      () => {
        forget();
        void this._refreshEditorContent();
      },
      forget,
    );
  }

  private async _refreshEditorContent() {
    const latest = await this.session.loadLatest();
    const record = getDataByContentType(latest?._contentType, latest);
    this._latest = undefined;
    if (record) this.session.showLatest(record);
  }
}
