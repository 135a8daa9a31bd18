/** Opens the editor or the statistics of a page or post. */
import type { SyntheticEvent } from 'react';
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { type Activity, ActivityTracker } from '~/foundation/server/ActivityTracker';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import uiUtil from '~/ui/util/ui';
import type { NavigationData } from '../page';

/**
 * Both exported functions first pass their event to `acceptTrigger` and do nothing if it is
 * refused. `openEditor` then builds the parameters, tracks the activity that belongs to the kind,
 * and either goes to the `/editor` route on phones or imports the editor's code on demand.
 * `openStatistics` imports its screen on demand regardless of the device.
 */
type EditorKind = 'page' | 'post' | 'news';
type TriggerEvent = SyntheticEvent | Event;

const EDITOR_DELAY = 10;

/** Returns false for keys that do not activate a button. */
function acceptTrigger(event?: TriggerEvent): boolean {
  if (!event) return true;
  // Returns before `preventDefault`, so that a key such as Tab keeps its normal effect.
  if (!Accessibility.isTriggerEvent(event)) return false;
  event.preventDefault();
  if (App.isMobile && App.isIOS) event.stopPropagation();
  return true;
}

/**
 * The first argument is the installation for `page` and the channel for the other two. `news`
 * takes no post ID, because the post does not exist yet.
 */
const activities: Record<EditorKind, (targetID: string, postID?: string) => [Activity, object]> = {
  page: page => [ActivityTracker.EVENTS.EDIT_PAGE_CLIENT, { page }],
  post: (channel, article) => [ActivityTracker.EVENTS.EDIT_ARTICLE_CLIENT, { article, channel }],
  news: channel => [ActivityTracker.EVENTS.CREATE_ARTICLE_CLIENT, { channel }],
};

/** `targetID` is the page's installation or the post's channel. Without a post, a new one is created. */
export function openEditor(
  contentType: 'page' | 'post',
  targetID: string,
  kind: EditorKind,
  fullEditorLink?: string,
  event?: TriggerEvent,
  postID?: string,
) {
  if (!acceptTrigger(event)) return;
  // The target's key depends on the type: `page` with target `i` gives `installationID: 'i'`,
  // `post` with target `c` gives `channelID: 'c'`.
  const parameters: NavigationData = {
    contentType,
    [contentType === 'page' ? 'installationID' : 'channelID']: targetID,
    postID,
    fullEditorLink: we.authMgr.hasRight(AccessRight.ACCESS_ADMIN) ? fullEditorLink : undefined,
  };
  const [activity, properties] = activities[kind](targetID, postID);
  ActivityTracker.trackActivity(activity, { action: 'start', type: 'navigation', ...properties });
  if (App.isMobile) NavigationMgr.goTo('/editor', parameters);
  else openEditorLater(parameters);
}

function openEditorLater(parameters: NavigationData) {
  // The second handler covers only a failed import; an error in `show` is thrown later, from the
  // timer, and does not reach it.
  import('~/editor/publishing/EditorPage').then(
    ({ editorPage }) => setTimeout(() => editorPage.show(parameters), EDITOR_DELAY),
    uiUtil.defaultOnError,
  );
}

export function openStatistics(postID: string, event?: TriggerEvent) {
  if (!acceptTrigger(event)) return;
  import('~/editor/statistics/PostStatistics').then(
    ({ postStatistics }) => postStatistics.show({ postID }),
    uiUtil.defaultOnError,
  );
}
