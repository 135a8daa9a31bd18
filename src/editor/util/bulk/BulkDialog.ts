/**
 * The confirmation dialog of a bulk operation. It stays open after an error, and a retry sends only the failed
 * requests.
 */
import type { Markup } from '~/foundation/app/markup';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog, type DialogOptions } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';
import { Growl } from '~/ui/widgets/growl/Growl';
import type { BulkPost } from './BulkPost';
import './bulk.css';

type Failure = Parameters<typeof defaultOnError>[0];

interface BulkDialogOptions extends DialogOptions {
  posts: BulkPost[];
  loadingText: string;
  doneText: Markup;
  /** Called before the requests. A falsy result or an error closes the dialog. */
  beforeAction?: () => unknown;
  /** The target of the operation. If it has changed, a retry sends all posts again. */
  getTarget?: () => string;
  send(post: BulkPost, target: string): PromiseLike<unknown>;
  onDone(target: string): void;
  onFailure?(error: unknown): void;
}

export class BulkDialog {
  readonly okButton: HTMLElement | null;
  private readonly dialog: Dialog;
  private readonly succeeded = new Set<string>();
  private isRunning = false;
  private isCancelled = false;

  constructor(private readonly options: BulkDialogOptions) {
    this.dialog = new Dialog(
      { ...options, type: 'confirm', autoHide: false },
      () => void this.run(),
      () => {
        this.isCancelled = true;
        this.dialog.hide();
      },
    );
    this.okButton = this.dialog.widget.querySelector('.ok-button');
  }

  recalcPos = () => this.dialog.recalcPos();

  private async run() {
    if (this.isRunning || this.okButton?.classList.contains('disableButton')) return;
    const { loadingText, doneText, getTarget, onDone, onFailure } = this.options;
    const target = getTarget?.() ?? '';
    this.isRunning = true;
    setBtnLoading(this.okButton, true, loadingText, true);
    if (!(await this.mayStart())) return this.dialog.hide();

    const failure = (await keepOpenWhile(this.sendMissing(target), this.dialog)).find(
      result => result.status === 'rejected',
    );
    this.isRunning = false;
    setBtnLoading(this.okButton, false);
    if (failure) {
      // The button lost the focus while it was disabled.
      if (!this.isCancelled) this.okButton?.focus();
      onFailure?.(failure.reason);
      return defaultOnError(failure.reason);
    }
    this.dialog.hide();
    onDone(target);
    new Growl(doneText, { type: 'success' });
  }

  private async mayStart(): Promise<boolean> {
    const { beforeAction } = this.options;
    try {
      return (!beforeAction || !!(await beforeAction())) && !this.isCancelled;
    } catch (error) {
      defaultOnError(error as Failure);
      return false;
    }
  }

  private sendMissing(target: string) {
    return Promise.allSettled(
      this.options.posts.map(async post => {
        const key = `${target}/${post.id}`;
        if (this.succeeded.has(key)) return;
        await this.options.send(post, target);
        this.succeeded.add(key);
      }),
    );
  }
}
