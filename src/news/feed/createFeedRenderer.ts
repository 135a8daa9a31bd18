/** Creates the renderers of a news page's two lists, with their card sizes and the restrictions of the public area. */
import { App } from '~/foundation/app/App';
import type { FeedType } from '~/foundation/server/session/user';
import { getPublicLoginHint } from '~/ui/util/ui/signInHint';
import { FeedRenderer } from './renderer/FeedRenderer';

export function createFeedRenderer(parent: HTMLElement, type: FeedType): FeedRenderer {
  const isWide = !App.isCompact;
  const isDashboard = type === 'dashboard';
  return new FeedRenderer({
    parent,
    type,
    autoInsertIntoDOM: false,
    firstFeedItem: App.isMobile && App.isPublic ? getPublicLoginHint() : null,
    useFirstPostEnlarging: !(isWide && App.getWhitelabelOption('velmarkAdjustments')),
    useArchiveLink: isDashboard,
    usePostCount: isDashboard,
    allowSmallPicturePosts: isDashboard && isWide,
    noInteractions: App.isPublic,
    noAuthor: App.isPublic,
    listenForPostsChanges: !App.isPublic,
    useSynchronousRendering: true,
  });
}
