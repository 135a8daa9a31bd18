/** Identifies what decides which posts a user's feeds contain: the user's groups and the channels they follow. */
let channelChanges = 0;

export const getFeedScope = () => `${channelChanges} ${we.authMgr.getGroupIDsKey()}`;

/** Call it when the user follows other channels. Posts that were loaded before may not belong to the feeds any more. */
export function changeFollowedChannels() {
  channelChanges += 1;
}
