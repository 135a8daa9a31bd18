/** The toolbar box to assign a post to a campaign. */
import { AppProviders } from '~/ui/AppProviders';
import type { BoxContext } from '../BoxContext';
import { appendBlock, appendBox, appendRow } from '../elements';
import { CampaignSelector } from './CampaignSelector';

export function renderCampaignBox(context: BoxContext) {
  // This one object is shared with the toolbar's settings, so a selection has to change it in
  // place. A missing campaign becomes null, the value that `hasOtherCampaign` compares with.
  const campaign = { campaignId: context.post.campaignId ?? null };
  context.settings.campaign = campaign;
  const body = appendBox(context, 'campaign', we.i18n.get('editor.toolbar.campaign.title'));
  const container = appendRow(context, appendBlock(body, 'campaigns'), 'campaign');

  // The selector gets its value from outside, so each change mounts it again into the same
  // container to show the new choice.
  const renderSelector = () =>
    context.mount(
      container,
      <AppProviders>
        <CampaignSelector
          value={campaign.campaignId}
          onChange={campaignId => {
            campaign.campaignId = campaignId;
            renderSelector();
          }}
        />
      </AppProviders>,
    );
  renderSelector();
  context.addProperty('campaign');
}
