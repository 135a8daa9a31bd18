/** The toolbar's boxes in the administration. They are in a separate bundle, which the app never loads. */
import type { BoxContext } from '../BoxContext';
import { isDue } from '../isDue';
import { AdvancedBox } from './AdvancedBox';
import { PublicationBox } from './PublicationBox';
import { renderCampaignBox } from './renderCampaignBox';
import { StatisticsBox } from './StatisticsBox';
import type { ToolbarReports } from './ToolbarReports';
import './admin.css';

export class AdminBoxes {
  readonly publication: PublicationBox;
  readonly advanced?: AdvancedBox;
  readonly statistics?: StatisticsBox;

  /** The options box is shared by both modes and comes after the publication box. */
  constructor(context: BoxContext, reports: ToolbarReports, renderOptionsBox: () => void) {
    const { post } = context;
    if (we.authMgr.canAccessCampaigns() && post.channel?.contentType === 'articles')
      renderCampaignBox(context);
    this.publication = new PublicationBox(context, reports);
    renderOptionsBox();
    if (AdvancedBox.isNeeded(context)) this.advanced = new AdvancedBox(context, reports);
    if (isDue(post.published)) this.statistics = new StatisticsBox(context);
  }
}
