/** Creates the elements and event handlers of the post page. All posts are rendered into the same page. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { FeedRenderer } from '../../feed/renderer/FeedRenderer';
import type { LegacyPostPage } from '../LegacyPostPage';
import { createCommentsRenderer } from './comments';
import { pictures } from './photos';
import './post.css';

/**
 * `_initUI` has to run first, since widget and content are read from the page right after it.
 */
export function createPage(page: LegacyPostPage) {
  page._initUI();
  const { widget, content } = page;
  if (!widget || !content) return;
  const renderer = new FeedRenderer({
    parent: content,
    type: 'postView',
    useFirstPostEnlarging: true,
    noInteractions: App.isPublic,
    noAuthor: App.isPublic,
    useSynchronousRendering: true,
  });
  // Without this, a second call would leave the old scroller beside the new one.
  page.scroller?.remove();
  page.scroller = renderer.getWidget();
  page.scroller.classList.add('scroller');
  page.renderer = renderer;
  // The comments go into the same scroller as the post. Public pages have no thread, so users of
  // `commentsRenderer` must expect null.
  page.commentsRenderer = App.isPublic ? null : createCommentsRenderer(page, page.scroller);

  const { on } = domUtil;
  // The handlers sit on the lasting containers and select by class, so they also work for posts
  // rendered later.
  on(widget, 'click', '.feed-post .action-acknowledge, .actions button', event =>
    page._onClickActions(event),
  );
  // Covers links in comments too, as these are inside the scroller.
  on(widget, 'click', '.scroller a', event => page._onClickLink(event));
  on(content, 'click', '.scroll-to-comments, .comments-bethefirst', () => page.scrollToCommentSection());
  on(content, 'keydown', '.scroll-to-comments', event => {
    // Other keys, such as Tab, keep their default action.
    if (!Accessibility.isTriggerEvent(event)) return;
    event.preventDefault();
    page.scrollToCommentSection();
  });
  for (const event of ['click', 'keydown'])
    on(content, event, pictures, (occurred, picture) => void page._onOpenImage(occurred, picture));
}
