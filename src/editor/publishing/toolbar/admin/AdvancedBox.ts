/** The toolbar box to move or copy a post to another channel, or to import its text from a web page. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { copyPosts, movePosts, openChannelAdministration } from '../../../util/bulk/transferPosts';
import type { BoxContext } from '../BoxContext';
import { appendBox, appendRow, createAction, createHelpMarker } from '../elements';
import { NewsImport } from './newsImport/NewsImport';
import type { ToolbarReports } from './ToolbarReports';

/**
 * Both conditions must hold, so a post without a channel never gets the import entry.
 */
const canImport = ({ post }: BoxContext) =>
  FlagMgr.has(FeatureFlag.NEWS_IMPORT_POC) && post.channel?.contentType === 'articles';

export class AdvancedBox {
  private readonly body: HTMLElement;

  /**
   * True exactly when the constructor renders at least one entry, so that the box never appears
   * empty. A new condition for an entry has to be added here as well.
   */
  static isNeeded = (context: BoxContext) => !!context.post.updated || canImport(context);

  constructor(
    private readonly context: BoxContext,
    private readonly reports: ToolbarReports,
  ) {
    this.body = appendBox(context, 'advance', we.i18n.get('editor.toolbar.advance.title'));
    if (context.post.updated) {
      this.renderEntry(
        we.i18n.get('editor.toolbar.move.title'),
        () => this._checkChangesBeforeAction('move'),
        we.i18n.get('editor.toolbar.move.description'),
      );
      this.renderEntry(
        we.i18n.get('editor.toolbar.copy.title'),
        () => this._checkChangesBeforeAction('copy'),
        we.i18n.get('editor.toolbar.copy.description'),
      );
    }
    if (canImport(context))
      this.renderEntry(we.i18n.get('editor.toolbar.import.title'), () => this.openImport());
  }

  /** A copy includes the unsaved changes; before moving, they are saved. */
  async _checkChangesBeforeAction(kind: 'move' | 'copy') {
    const { host, signal, onError } = this.context;
    const settings = this.reports.getSettings();
    const hasChanged = !!host.hasChanged?.();
    let { post } = this.context;
    // The current field values are laid over the stored ones in a new object, which leaves the
    // post in the context unchanged. If the host has no `getSaveData`, the spread adds nothing.
    if (hasChanged && kind === 'copy')
      post = { ...post, ...host.getSaveData?.(null, { ...settings, withFullContents: true }) };
    // Nothing is saved at this point: the callback is only handed to `movePosts` as its last
    // argument.
    const saveFirst = hasChanged && kind === 'move' ? () => host.save?.({}, settings) : undefined;

    let basis = post;
    try {
      // Only the channel is taken from the latest data, while the transferred fields still come
      // from `post`. If the host returns nothing, the known post serves for both.
      if (kind === 'move') basis = (await host.getLatestData?.()) ?? post;
    } catch (error) {
      return onError(error);
    }
    const { id } = post;
    const { channel, channelID = channel?.id } = basis;
    // The signal may have been aborted while the latest data was loading, in which case no dialog
    // should open.
    if (signal.aborted || !id || !channel) return;
    const transfer = kind === 'move' ? movePosts : copyPosts;
    transfer([{ ...post, id }], channel, () => openChannelAdministration(channelID ?? ''), saveFirst);
  }

  private openImport() {
    const { host, settings } = this.context;
    new NewsImport(({ contents, source }) => {
      // The texts go into the form, whereas the source has no field there and is kept in the
      // toolbar's shared state.
      host.editor?.updateContents(contents);
      settings.embedSource = source;
    });
  }

  private renderEntry(title: string, action: () => unknown, description?: string) {
    const row = appendRow(this.context, this.body, 'advancedPostOption');
    // A second click while the latest version of the post is loading would open a second dialog.
    let isBusy = false;
    row.append(
      createAction(title, async () => {
        if (isBusy) return;
        isBusy = true;
        try {
          // The entry is released as soon as the transfer has been started, and also after a
          // failure. Each entry has its own flag.
          await action();
        } finally {
          isBusy = false;
        }
      }),
    );
    if (description) row.append(createHelpMarker(description));
  }
}
