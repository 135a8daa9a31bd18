/**
 * The switch between top news and newest posts on hand-built news pages: in the header on desktops, above the list on
 * phones.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { FeedType } from '~/foundation/server/session/user';
import type { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import './feedTypeSwitch.css';

interface SwitchingPage {
  header: HTMLElement | null;
  content: HTMLElement | null;
  pullToRefresh?: PullToRefresh | null;
  feedType?: FeedType;
  feedTypes: FeedType[];
}

const types: FeedType[] = ['dashboard', 'posts'];
const classOf = (type: FeedType) => `feed-type-${type}`;

/** Returns null if the page has only one feed type. */
export function addSwitchBar(page: SwitchingPage, onSwitch: (type: FeedType) => void): HTMLElement | null {
  // Every exit that returns null leaves no bar behind, and `markFeedType` accepts that null, so
  // callers need no check of their own.
  const { header, content, pullToRefresh, feedTypes } = page;
  const hasChoice = feedTypes.length > 1;
  // Set before the early return, and in both directions: content that is used again for a page
  // with one feed type loses the class.
  content?.classList.toggle('with-toggle', hasChoice);
  const place = App.isMobile ? content : header?.firstElementChild;
  if (!hasChoice || !place) return null;

  const bar = domUtil.createEl('div', App.isMobile ? 'switch-feed-bar' : 'actions switch-feed-bar');
  // The sides come from `types`, so their order stays the same whatever the order of
  // `page.feedTypes`.
  bar.append(...types.map(type => createSide(type, onSwitch)));
  markFeedType(bar, page.feedType ?? 'dashboard');
  if (!App.isMobile) {
    header?.classList.add('with-switch-feed-bar');
    // Before the page's buttons, both visually and in tab order.
    const buttons = place.querySelector('.header-right-container');
    if (buttons) buttons.before(bar);
    else place.append(bar);
  } else if (pullToRefresh) pullToRefresh.el.after(bar);
  else place.prepend(bar);
  return bar;
}

export function markFeedType(bar: HTMLElement | null, current: FeedType) {
  if (!bar) return;
  // The second argument of `toggle` also removes the class of the other type, so exactly one
  // remains on the bar after each call.
  for (const type of types) bar.classList.toggle(classOf(type), type === current);
  // Relies on the `data-feed-type` that `createSide` puts on each side. Both sides get an explicit
  // "true" or "false".
  for (const side of bar.children)
    side.setAttribute('aria-current', String((side as HTMLElement).dataset.feedType === current));
}

function createSide(type: FeedType, onSwitch: (type: FeedType) => void): HTMLElement {
  const attributes = { 'data-feed-type': type };
  const side = App.isMobile
    ? domUtil.createEl('button', `${classOf(type)} no-styles`, null, { ...attributes, type: 'button' })
    : domUtil.createEl('a', classOf(type), null, { ...attributes, href: '#' });
  side.textContent = we.i18n.get(`feed.type.${type}`);
  // A click reports the type but does not move the mark, which takes a call of `markFeedType`.
  // Without `preventDefault`, the desktop link would change the address to "#".
  side.addEventListener('click', event => {
    event.preventDefault();
    onSwitch(type);
  });
  return side;
}
