/** The user's notifications, in the desktop's drop-down and on the phone's page. */
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { isDarkerColor, mixColors } from '~/ui/theme/colors';
import { themeBgColor } from '~/ui/theme/themeGetters';
import { classNames } from '~/ui/util/classNames';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { InboxList, type InboxListHandle } from './InboxList';
import { INBOX_CLASS_NAME, NOTIFICATION_BELL_ICON } from './NotificationCenterConstants';
import { notificationsMgr } from './notificationsMgr';
import { useNotifications } from './useNotifications';
import './notifications.css';

/**
 * Chooses between list, blank slate, failure message and loader from the store's state, and tells
 * the store while an inbox is on screen. Each field is read through its own hook call, and the
 * list gets the entries as props. New entries that the store holds back are announced by a bubble;
 * clicking it adds them and then scrolls up through the handle that the list exposes.
 */
interface NotificationInboxProps {
  /** The page's scroll container, on phones. */
  scrollEl?: HTMLElement;
  /** Adds the new entries that were held back. */
  refresh?: () => Promise<unknown>;
  isMobile: boolean;
  native: 'ios' | 'android' | false;
}

export function NotificationInbox({ refresh, ...listProps }: NotificationInboxProps) {
  const list = useRef<InboxListHandle>(null);
  const entries = useNotifications('entries');
  const hasMore = useNotifications('hasMore');
  const isLoading = useNotifications('isLoading');
  const isInitialized = useNotifications('isInitialized');
  const hasReloadFailed = useNotifications('hasReloadFailed');

  useEffect(() => {
    // While this is set, the store holds new entries back and reports them as pending, so that
    // rows don't move under the reader. Resetting it on unmount lets the store add them.
    notificationsMgr.isInboxActive = true;
    return () => {
      notificationsMgr.isInboxActive = false;
    };
  }, []);

  async function showNewEntries() {
    await (refresh ? refresh() : notificationsMgr.loadNew());
    // Scrolls after the entries were added, so that the top row is a new one. The handle is
    // missing if no list is rendered.
    list.current?.scrollToTop();
  }

  function renderContent() {
    // `hasMore` alone is enough, because the list's placeholder row makes it load the next page.
    // Entries also win over a failed reload, which thus does not hide what is already loaded.
    if (entries.length || hasMore)
      return <InboxList ref={list} entries={entries} hasMore={hasMore} {...listProps} />;
    // Waits for the first load to finish; before that, an empty list doesn't mean that there are
    // no notifications.
    if (isInitialized && !isLoading) return <NotificationsBlankSlate />;
    // Comes after the blank slate, so it is only reached while there is nothing to show.
    if (hasReloadFailed) return <LoadFailure onRetry={() => void notificationsMgr.reload(true)} />;
    return <Loader asRelative className="inbox-loader" />;
  }

  return (
    <InboxStyled
      className={classNames(INBOX_CLASS_NAME, listProps.isMobile && 'scroller')}
      aria-busy={isLoading}
      data-testid="notifications_inbox"
    >
      <NewEntriesBubble onClick={showNewEntries} />
      {renderContent()}
    </InboxStyled>
  );
}

function NewEntriesBubble({ onClick }: { onClick: () => Promise<void> }) {
  const hasPendingUpdates = useNotifications('hasPendingUpdates');
  const [isRefreshing, setIsRefreshing] = useState(false);
  // Has to stay below the hooks, which React needs to be called in the same order on each render.
  if (!hasPendingUpdates) return null;

  async function refresh(event: MouseEvent) {
    event.preventDefault();
    // Keeps the click from also reaching handlers of the elements around the bubble.
    event.stopPropagation();
    // Hides the button during the loading, so that it can't be clicked twice.
    setIsRefreshing(true);
    await onClick();
    setIsRefreshing(false);
  }

  return (
    <div className="new-entries">
      <button type="button" className="default" hidden={isRefreshing} onClick={refresh}>
        <Icon name="upArrow" />
        {we.i18n.get('notifications.inbox.notify-new')}
      </button>
    </div>
  );
}

const NotificationsBlankSlate = () => (
  <div className="page-content notifications-page-container">
    <div className="notifications-page-content">
      <Icon char={NOTIFICATION_BELL_ICON} className="notifications-bell">
        <span className="unread-count" />
      </Icon>
      <h2 className="notifications-heading">{we.i18n.get('notifications.blank-slate.heading')}</h2>
      <p className="notifications-sub-heading">{we.i18n.get('notifications.blank-slate.subheading')}</p>
    </div>
  </div>
);

const getUnreadTint = (color: string) => mixColors('#ffffff', color, isDarkerColor(color, 64) ? 0.08 : 0.15);

/**
 * Passes a colour that depends on the theme to the stylesheets as a custom property, which the
 * rows inside inherit.
 */
const InboxStyled = styled.div`
  --unread-tint: ${props => getUnreadTint(themeBgColor(props))};
`;
