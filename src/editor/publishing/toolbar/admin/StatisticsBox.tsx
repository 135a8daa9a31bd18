/** The toolbar box with the key figures of a published post, and the export of its acknowledgements. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { AppProviders } from '~/ui/AppProviders';
import { createTextEl } from '~/ui/util/elements';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { ChannelAccessorCountProvider } from '../../../statistics/ChannelAccessorCountProvider';
import { DonutReach } from '../../../statistics/DonutReach';
import { getReach } from '../../../statistics/getReach';
import { AcknowledgementExport } from '../../export/AcknowledgementExport';
import type { BoxContext } from '../BoxContext';
import { appendBlock, appendBox, createAction, createHelpMarker } from '../elements';

const getLabels = () => ({
  views: we.i18n.get('editor.toolbar.statistics.views'),
  viewers: we.i18n.get('editor.toolbar.statistics.viewers'),
  'reach.potential': we.i18n.get('editor.toolbar.statistics.reach.potential'),
  reach: we.i18n.get('editor.toolbar.statistics.reach'),
  likes: we.i18n.get('editor.toolbar.statistics.likes'),
  comments: we.i18n.get('editor.toolbar.statistics.comments'),
  acknowledgements: we.i18n.get('editor.toolbar.statistics.acknowledgements'),
  shares: we.i18n.get('editor.toolbar.statistics.shares'),
});

export interface KPI {
  name: keyof ReturnType<typeof getLabels>;
  /**
   * If undefined, the row is shown with an empty value.
   */
  count?: number;
}

type Statistics = Record<'views' | 'viewers' | 'shareAttempts', { total?: number }>;

const showsReach = () => FlagMgr.has(FeatureFlag.REACH_VISUALIZATION);

export class StatisticsBox {
  kpis: KPI[] = [];
  private readonly postId: string;

  constructor(private readonly context: BoxContext) {
    this.postId = context.post.id ?? '';
    context.addProperty('statistics');
    // Not awaited, so the box appears at once with a spinner. Failures are handled inside the
    // method.
    void this._renderStatistics(
      appendBox(context, 'statistics', we.i18n.get('editor.toolbar.statistics.title')),
    );
  }

  private async _renderStatistics(body: HTMLElement) {
    const { signal, onError } = this.context;
    const spinner = new Spinner({ parent: body });
    try {
      // Both requests run in parallel. Only a failure of the statistics ends up in the `catch`
      // below, because the reach request replaces its own failure with 0.
      const [potentialReach, stats] = await Promise.all([
        this.loadPotentialReach(),
        new NewsApi().getStats(this.postId, signal),
      ]);
      // After an abort nothing more is rendered, but the `finally` block still removes the
      // spinner.
      if (signal.aborted) return;
      const statistics = {
        views: { total: stats.registeredVisits },
        viewers: { total: stats.registeredVisitors },
        shareAttempts: { total: stats.shares },
      };
      this.kpis = this._generateKPIs(statistics, potentialReach);
      this._renderStatisticRows(this.kpis, body);
    } catch (error) {
      // Aborting makes pending requests fail, which is not an error to show to the user.
      if (!signal.aborted) onError(error);
    } finally {
      spinner.wrapper.remove();
    }
  }

  private async loadPotentialReach(): Promise<number> {
    const { post, signal } = this.context;
    // Spares the request if the reach is not displayed or the channel is unknown.
    if (!showsReach() || !post.channel?.id) return 0;
    // The reach is an extra: if it cannot be loaded, the other figures should still appear.
    return new InstallationsApi().getNewsChannelAccessorCount(post.channel.id, signal).catch(() => 0);
  }

  /**
   * The order of this list is the order of the rows. Views, viewers and shares come from the
   * loaded statistics, whereas likes, comments and acknowledgements are the totals stored in the
   * post.
   */
  private _generateKPIs({ views, viewers, shareAttempts }: Statistics, potentialReach: number): KPI[] {
    const { post } = this.context;
    // A missing number of visitors counts as 0, so that the reach can be calculated. Missing views
    // stay undefined and leave their row without a value.
    const visitors = viewers.total ?? 0;
    const kpis: KPI[] = [
      { name: 'views', count: views.total },
      { name: 'viewers', count: visitors },
    ];
    if (showsReach())
      kpis.push(
        { name: 'reach.potential', count: potentialReach },
        { name: 'reach', count: getReach(visitors, potentialReach) },
      );
    // An interaction must be both allowed and enabled to get a row, so a post with likes allowed
    // but switched off shows none, even if it has a total.
    if (post.likingAllowed && post.likingEnabled) kpis.push({ name: 'likes', count: post.likes?.total });
    if (post.commentingAllowed && post.commentingEnabled)
      kpis.push({ name: 'comments', count: post.comments?.total });
    if (post.acknowledgingAllowed && post.acknowledgingEnabled)
      kpis.push({ name: 'acknowledgements', count: post.acknowledgements?.total });
    if (post.sharingAllowed && post.sharingEnabled) kpis.push({ name: 'shares', count: shareAttempts.total });
    return kpis;
  }

  private _renderStatisticRows(kpis: KPI[], body: HTMLElement) {
    const labels = getLabels();
    const channelId = this.context.post.channel?.id;
    // Looked up once for the donut in the reach row, which needs the absolute number and not the
    // percentage.
    const visitorCount = kpis.find(({ name }) => name === 'viewers')?.count;
    for (const { name, count } of kpis) {
      // A count of 0 is shown as "0", and only a missing one as empty text. Only the reach is a
      // percentage, so 42 becomes "42%" there.
      const value = createTextEl('div', 'value', `${count ?? ''}${name === 'reach' ? '%' : ''}`);
      appendBlock(body, `row row-${name}`).append(createTextEl('div', 'key', labels[name]), value);
      // The donut is mounted on its own into a row built from plain DOM elements, so it brings its
      // providers along. Without a channel ID, the percentage stands alone.
      if (name === 'reach' && channelId)
        this.context.mount(
          value,
          <AppProviders>
            <ChannelAccessorCountProvider channelId={channelId}>
              <DonutReach postId={this.postId} visitorCount={visitorCount} width={16} height={16} />
            </ChannelAccessorCountProvider>
          </AppProviders>,
        );
      // The export comes directly below its figure, and so exists only if acknowledgements are
      // allowed and enabled for the post.
      if (name === 'acknowledgements') this.renderExportRow(body);
    }
  }

  private renderExportRow(body: HTMLElement) {
    const title = we.i18n.get('editor.toolbar.acknowledgement.export.title');
    appendBlock(body, 'row acknowledge-export').append(
      createAction(title, () => this._onStartExport(), 'key'),
      createHelpMarker(we.i18n.get('editor.toolbar.acknowledgement.export.description')),
    );
  }

  private _onStartExport() {
    // Each click starts a new export, which gets the toolbar's error handler.
    new AcknowledgementExport(this.postId, this.context.onError);
  }
}
