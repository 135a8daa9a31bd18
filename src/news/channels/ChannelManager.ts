/** Chooses the channels that the user follows. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const channelManager = new EmptyPage('channelManager', 'channelManager.title');
