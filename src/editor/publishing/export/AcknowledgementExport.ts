/**
 * A dialog that loads all users who have acknowledged a post and offers them as a CSV file. It opens when constructed.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { AcknowledgementEntry, Id } from '~/foundation/server/records';
import { formatBytes } from '~/foundation/state/i18n/ByteFormat';
import { createTextEl } from '~/ui/util/elements';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import type { ExportedUser } from './getUserCell';
import { UserCSVGenerator } from './UserCSVGenerator';
import './acknowledgementExport.css';

/**
 * Also the step between offsets: 250 entries are requested at 0, 100 and 200.
 */
const PAGE_SIZE = 100;

const csvRenderer = new UserCSVGenerator({
  renderInviteMail: true,
  renderInviteCode: true,
  renderUsername: true,
  renderBranchRole: true,
  renderUserTags: true,
  renderAcknowledgeDate: true,
});

function getFileName(): string {
  const now = new Date();
  // `getMonth` counts from 0, hence the added 1. Padding turns 5 January 2030 into `2030-01-05`,
  // in the time zone of the user's device.
  const day = [now.getFullYear(), now.getMonth() + 1, now.getDate()].map(part =>
    String(part).padStart(2, '0'),
  );
  return `${we.authMgr.getBranch()?.slug}_acknowledgements_export_${day.join('-')}.csv`;
}

/**
 * The constructor shows the dialog and requests the first page. Each response adds its users and
 * requests the next page, and the last one turns the loading button into a download. Closing the
 * dialog aborts the current request, which also ends the chain, because a further page is
 * requested only after a success.
 */
export class AcknowledgementExport {
  /**
   * Collects the users of all pages before any CSV is written, because the tag columns depend on
   * the whole list.
   */
  private readonly _exportUsers: ExportedUser[] = [];
  private readonly _dlLink = domUtil.createEl('a', 'download-link');
  /** Not focusable, because it is inside a link. */
  private readonly _dlBtn = createTextEl(
    'button',
    'default',
    we.i18n.get('editor.toolbar.acknowledgement.export.download-csv'),
    { type: 'button', tabindex: -1 },
  );
  private readonly _statusDialog: Dialog;
  /**
   * The latest page request, replaced with each page so that an abort reaches the one under way.
   */
  private _apiCall: object | null = null;

  constructor(
    private readonly postId: Id,
    private readonly onError: (error: unknown) => void,
  ) {
    // With this role, screen readers announce the result when it replaces the loading text.
    const content = domUtil.createEl('div', null, null, { role: 'status' });
    content.append(this._dlLink);
    this._dlLink.append(this._dlBtn);
    this._statusDialog = new Dialog(
      {
        type: 'alert',
        cssClass: 'export-status',
        headline: we.i18n.get('editor.toolbar.acknowledgement.export'),
        content,
        okButtonText: we.i18n.get('editor.toolbar.acknowledgement.export.close'),
        okButtonClass: 'light',
      },
      this._abortCalls,
      this._abortCalls,
    );
    setBtnLoading(
      this._dlBtn,
      true,
      we.i18n.get('editor.toolbar.acknowledgement.export.loading-users'),
      true,
    );
    this._getPostAcknowledges(0);
  }

  /**
   * An arrow function, because it is handed to the dialog as a bare callback and still needs
   * `this`.
   */
  private _abortCalls = () => {
    this._apiCall = we.api.abortCall(this._apiCall);
  };

  private _getPostAcknowledges(offset: number) {
    const request = we.api.getPostAcknowledges(this.postId, { offset, limit: PAGE_SIZE });
    this._apiCall = request;
    request
      .done(({ data, total }) => {
        for (const entry of data) this.addUser(entry);
        // With a total of exactly 100, `100 > 0 + 100` is false, so no empty second page is
        // requested.
        if (total > offset + PAGE_SIZE) this._getPostAcknowledges(offset + PAGE_SIZE);
        else this._exportAfterLoad();
      })
      .fail(error => {
        // An abort comes from closing the dialog and is not reported as an error.
        if (isAborted(error)) return;
        this._statusDialog.hide();
        this.onError(error);
      });
  }

  /**
   * Entries without a user are skipped, so the file can have fewer rows than `total`. The date
   * belongs to the acknowledgement, and is copied to the user because the CSV has one row per
   * user.
   */
  private addUser({ user, created }: AcknowledgementEntry) {
    // With an access code, anybody who reads the file could sign in as that user.
    if (user) this._exportUsers.push({ ...user, secret: undefined, acknowledgeDate: created });
  }

  private _exportAfterLoad() {
    setBtnLoading(this._dlBtn, false);
    const csv = csvRenderer.getCSV(this._exportUsers);
    // There is no CSV if no entry had a user.
    if (csv) {
      const fileName = getFileName();
      this._dlLink.href = csvRenderer.getLink(csv);
      this._dlLink.download = fileName;
      this._dlBtn.append(' ', createTextEl('small', 'meta', `${fileName} (${formatBytes(csv.length)})`));
    } else {
      const text = we.i18n.get('editor.toolbar.acknowledgement.export.no-result');
      // This removes the button as well, since it is inside the link.
      this._dlLink.replaceWith(createTextEl('p', '', text));
    }
    // The file name or the message has changed the size of the content.
    this._statusDialog.recalcPos();
  }
}
