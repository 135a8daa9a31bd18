/** A row of the inbox: a link to the notification's subject, and a button to mark it as read or unread. */
// biome-ignore-all lint/a11y/useSemanticElements: a list element allows no wrapper around its positioned rows
import { type KeyboardEvent, type MouseEvent, memo, type SyntheticEvent, useMemo, useState } from 'react';
import type { NotificationEntry } from '~/foundation/server/records';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { refreshPost } from '~/news/posts/refreshPost';
import { classNames } from '~/ui/util/classNames';
import { parseInternalLink, sanitizeURL } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { EntryContent } from './EntryContent';
import { ENTRY_CLASS_NAME } from './NotificationCenterConstants';
import { notificationsMgr } from './notificationsMgr';
import { SwipeToToggle } from './SwipeToToggle';

/**
 * Renders one row at the position given by the list and turns clicks, keys and swipes into calls
 * of the store. Whether the row is read is not kept here: it follows from the entry, which the
 * store replaces after a change. Opening the link marks the entry as read and navigates, while
 * toggling only flips the read state. Moving the focus is left to the list, since the target row
 * may not be rendered.
 */
const PROGRESS_DELAY_MS = 500;

interface NotificationInboxEntryProps {
  entry: NotificationEntry;
  index: number;
  /** Number of loaded entries. */
  count: number;
  top: number;
  isVisible: boolean;
  isFirstVisible: boolean;
  isMobile: boolean;
  native: 'ios' | 'android' | false;
  measure: (row: HTMLElement | null) => void;
  focusRow: (index: number) => void;
}

/**
 * Returns undefined for keys that the list doesn't handle. The result stays within the loaded
 * entries: with 20 of them, ArrowUp on index 0 stays at 0 and ArrowDown on 19 stays at 19. The
 * page keys also move by one row, and Home and End need Ctrl or Cmd.
 */
function getRowToFocus({ key, ctrlKey, metaKey }: KeyboardEvent, index: number, count: number) {
  if (['Up', 'ArrowUp', 'PageUp'].includes(key)) return Math.max(index - 1, 0);
  if (['Down', 'ArrowDown', 'PageDown'].includes(key)) return Math.min(index + 1, count - 1);
  if (!ctrlKey && !metaKey) return undefined;
  if (key === 'Home') return 0;
  return key === 'End' ? count - 1 : undefined;
}

/**
 * Rows whose props are unchanged are not rendered again while scrolling. This relies on stable
 * callbacks, which is why the list wraps `focusRow` in `useCallback`.
 */
export const NotificationInboxEntry = memo((props: NotificationInboxEntryProps) => {
  const { entry, index, count, top, isVisible, isFirstVisible, isMobile, native, measure, focusRow } = props;
  const { link } = entry.content;
  const isUnread = !entry.readAt;
  // Set only for links into the app itself; other links are sanitized below and take the external
  // path in `open`.
  const appPath = useMemo(() => parseInternalLink(null, link), [link]);
  const href = appPath ?? sanitizeURL(link);
  const [isInProgress, setIsInProgress] = useState(false);

  // Swipes call this without an event; clicks and keys pass theirs, so that the row's link isn't
  // followed as well.
  async function toggle(event?: SyntheticEvent) {
    event?.preventDefault();
    event?.stopPropagation();
    // Quick answers show no spinner: one after 300 ms cancels the timer, while one after 800 ms
    // shows the spinner for the last 300 ms.
    const timer = setTimeout(() => setIsInProgress(true), PROGRESS_DELAY_MS);
    await (isUnread
      ? notificationsMgr.markEntryAsRead(entry.id)
      : notificationsMgr.markEntryAsUnread(entry.id));
    // Without this, the timer could fire after a quick answer and leave a spinner that nothing
    // removes.
    clearTimeout(timer);
    setIsInProgress(false);
    // Only after a click: keyboard users keep the focus where they are.
    if (event?.type === 'click') (event.target as HTMLElement).blur();
  }

  function open(event: MouseEvent) {
    // Not awaited, so that the navigation starts at once.
    void notificationsMgr.markEntryAsRead(entry.id);
    if (!appPath) return void openLink({ useDefault: native !== 'ios' }, event.nativeEvent);
    // From here on the app navigates by itself, so the browser must not load the address too.
    event.preventDefault();
    // Set before the navigation, so that it is in place when the post opens.
    postReferrerMgr.setPostReferrer(PostReferrer.NC);
    refreshPost(appPath);
    NavigationMgr.goTo(appPath);
  }

  function onKeyDown(event: KeyboardEvent) {
    // Space would otherwise scroll the list; `toggle` prevents that. Enter is not handled, because
    // the browser turns it into a click on the link.
    if (event.key === ' ') return void toggle(event);
    const target = getRowToFocus(event, index, count);
    if (target === undefined) return;
    // Called only for handled keys, so that Tab and the others keep their usual effect.
    event.preventDefault();
    focusRow(target);
  }

  const content = <EntryContent entry={entry} />;
  return (
    <div
      ref={measure}
      className={classNames(
        ENTRY_CLASS_NAME,
        isVisible ? 'is-visible' : 'not-visible',
        isUnread ? 'unread' : 'read',
      )}
      style={{ transform: `translateY(${top}px)` }}
      role="listitem"
      aria-posinset={index + 1}
      aria-setsize={count}
      data-index={index}
      data-testid={href}
    >
      <a className="notification-center-entry" href={href} tabIndex={0} onClick={open} onKeyDown={onKeyDown}>
        {isMobile ? (
          <SwipeToToggle isUnread={isUnread} disabled={isInProgress} onToggle={() => void toggle()}>
            {content}
          </SwipeToToggle>
        ) : (
          content
        )}
      </a>
      {!isMobile && <ReadToggle isUnread={isUnread} opensBelow={isFirstVisible} onToggle={toggle} />}
      {isInProgress && <Loader className="in-progress-overlay" />}
    </div>
  );
});

interface ReadToggleProps {
  isUnread: boolean;
  /** Opens the tooltip below the first visible row, where the list would otherwise clip it. */
  opensBelow: boolean;
  onToggle: (event: SyntheticEvent) => void;
}

/**
 * Sits beside the link, not inside it, so its keys don't reach the row's key handler. A `div` gets
 * no click from Enter or Space, so both are handled explicitly. The tooltip repeats the label and
 * is therefore hidden from screen readers.
 */
function ReadToggle({ isUnread, opensBelow, onToggle }: ReadToggleProps) {
  const hint = we.i18n.get(
    isUnread
      ? 'notifications.entry.mark-as-read.hint.desktop'
      : 'notifications.entry.mark-as-unread.hint.desktop',
  );
  return (
    <>
      <div
        className="tooltip-trigger"
        role="switch"
        aria-checked={isUnread}
        aria-label={hint}
        tabIndex={0}
        onClick={onToggle}
        onKeyDown={event => ['Enter', ' '].includes(event.key) && onToggle(event)}
      />
      <div className={classNames('tooltip arrow-down', opensBelow && 'below')} aria-hidden>
        {hint}
      </div>
    </>
  );
}
