/** Signs the editor in, opens their space and returns one of its channels, as an administration front end would. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import type { Channel } from '~/foundation/server/records';
import { signInAsEditor } from '../../signInAsEditor';

export async function openChannel(): Promise<Channel> {
  await signInAsEditor();
  for (const flag of [FeatureFlag.CAMPAIGNS, FeatureFlag.NEWS_IMPORT_POC, FeatureFlag.REACH_VISUALIZATION])
    FlagMgr.addUserFlag(flag);

  // The space manager opens the default space when it initialises.
  const [{ spaceMgr }] = await zura.loadJS(import('~/foundation/state/spaces'));
  const { data } = await spaceMgr.getInstallations('news');
  const channel = data.find(
    ({ contentType, visibleInPublicArea }) => contentType === 'articles' && visibleInPublicArea,
  );
  if (!channel) throw new Error('The demo has no public channel of articles.');
  return (await we.api.getInstallation(channel.id)) as Channel;
}
