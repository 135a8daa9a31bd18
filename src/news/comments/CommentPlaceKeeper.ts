/**
 * Keeps the user's place when comments by colleagues arrive: that of the form being written in or, after a return to the
 * app, of what is in the middle of the screen. Render it next to the list.
 */
import { Component } from 'react';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import type { Comment } from '~/foundation/server/records';
import { flattenPages } from '~/foundation/state/store/newsQueries';
import { isOwnComment } from './CommentModel';
import { ScrollAnchor } from './ScrollAnchor';

interface CommentPlaceKeeperProps {
  pages?: { data?: Comment[] }[];
}

/** In ms. Replies are loaded after the comments, and have a keeper of their own. */
const RETURN_DURATION = 30_000;

/** When somebody has last returned to an open list, in ms since 1970. */
let returnedAt = 0;

function findFocusedForm() {
  const form = document.activeElement?.closest('.comment-form');
  const { top = 0, bottom = 0 } = form?.getBoundingClientRect() ?? {};
  return bottom > 0 && top < window.innerHeight ? form : undefined;
}

function findMiddle() {
  const middle = window.innerHeight / 2;
  const section = document.elementFromPoint(window.innerWidth / 2, middle)?.closest('.comments-section');
  return [...(section?.querySelectorAll('.comment, .comment-form') ?? [])].findLast(
    element => element.getBoundingClientRect().top <= middle,
  );
}

/** Neither for the user's own comment nor for a further page. */
function hasNews(pages: CommentPlaceKeeperProps['pages'], former: CommentPlaceKeeperProps['pages']) {
  if (!pages || pages === former || (former && pages.length > former.length)) return false;
  const known = new Set(flattenPages(former)?.map(({ id }) => id));
  const added = flattenPages(pages)?.filter(({ id }) => !known.has(id)) ?? [];
  return added.length > 0 && !(former && added.some(isOwnComment));
}

export class CommentPlaceKeeper extends Component<CommentPlaceKeeperProps> {
  private subscription = '';

  override componentDidMount() {
    this.subscription = AppVisibility.subscribeToResume(() => {
      returnedAt = Date.now();
    });
  }

  override componentWillUnmount() {
    AppVisibility.unsubscribe(this.subscription);
  }

  override getSnapshotBeforeUpdate({ pages }: CommentPlaceKeeperProps) {
    if (!hasNews(this.props.pages, pages)) return null;
    const hasReturned = Date.now() - returnedAt < RETURN_DURATION;
    return ScrollAnchor.of(findFocusedForm() ?? (hasReturned ? findMiddle() : undefined));
  }

  override componentDidUpdate(_props: unknown, _state: unknown, place: ScrollAnchor | null) {
    place?.restore();
  }

  override render() {
    return null;
  }
}
