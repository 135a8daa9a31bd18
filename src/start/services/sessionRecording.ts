/** Loads the external session-recording service, if its flag is on and the user allows tracking. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { startSettings } from '../settings';

let started = false;

export async function loadFullStory() {
  const { scriptURL, organisationID } = startSettings.sessionRecording;
  if (started || !scriptURL || !we.authMgr.hasUser() || !FlagMgr.has(FeatureFlag.FULLSTORY)) return;
  if (we.authMgr.hasPreventTracking()) return;
  started = true;
  const script = document.createElement('script');
  script.src = scriptURL;
  script.dataset.organisation = organisationID;
  document.head.append(script);
}
