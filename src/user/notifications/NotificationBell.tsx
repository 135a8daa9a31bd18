/** The bell that opens the notification centre, with the number of unseen entries. */
import { type Ref, useEffect } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { Platform } from '~/foundation/server/records';
import { renderToFragment } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { Icon } from '~/ui/icons/Icon';
import {
  MAX_UNSEEN_BADGE_COUNT,
  NOTIFICATION_BELL_ICON,
  NOTIFICATIONS_PAGE_ID,
  NOTIFICATIONS_ROUTE,
  UNSEEN_COUNT_CLASS_NAME,
} from './NotificationCenterConstants';
import { notificationsMgr } from './notificationsMgr';
import { useNotifications } from './useNotifications';

/**
 * Draws the bell as a link with a badge and handles clicks on it with a listener on the document.
 * The unseen count comes from the store through a hook, so the badge follows it without any code
 * here. A click marks the entries as seen and then opens either the caller's drop-down or the
 * notifications page. Hand-built menus get the same component as a DOM fragment.
 */
const platformClass: Record<Platform, string> = { android: ' item menu-list', ios: ' item', web: '' };

/**
 * With a maximum of 9, a count of 9 is shown as `9` and 10 as `9+`.
 */
const formatCount = (count: number) =>
  count > MAX_UNSEEN_BADGE_COUNT ? `${MAX_UNSEEN_BADGE_COUNT}+` : `${count}`;

const Badge = styled.span`
  position: absolute;
  top: 0;
  inset-inline-end: 0;
  min-width: 16px;
  padding: 0 4px;
  border-radius: 8px;
  background: var(--red);
  color: #fff;
  font: 600 10px / 16px var(--font);
  text-align: center;

  /* Set with CSS: visible text would have to be part of the link's label. */
  &::before {
    content: attr(data-count);
  }
`;
/**
 * Makes the link the reference for the badge, which is positioned absolutely in its corner.
 */
const BellLink = styled.a`
  position: relative;
`;

interface NotificationBellProps {
  platform: Platform;
  isMobile: boolean;
  /** Opens the entries below the bell on desktops. */
  openDropdown?: (event: MouseEvent) => void;
  ref?: Ref<HTMLAnchorElement>;
}

export function NotificationBell({ platform, isMobile, openDropdown, ref }: NotificationBellProps) {
  const unseen = useNotifications('unseen');
  // Left undefined at zero, which removes both the badge and the link's description.
  const count = unseen > 0 ? formatCount(unseen) : undefined;

  // Handled globally, because menus copy the bell without its event handlers. If there are several bells, only the
  // first one handles the click.
  useEffect(() => {
    const onClick = (event: MouseEvent) => {
      // The event's target need not be an element, hence the optional call. `closest` also covers
      // clicks on the icon or badge inside the link.
      const isBell = (event.target as Element).closest?.('a.clickable.notification-bell');
      if (!isBell || event.defaultPrevented) return;
      // Keeps the browser from following the link, and also tells the listeners of other bells
      // that the click is taken. It therefore has to come after the check of `defaultPrevented`.
      event.preventDefault();
      // Not awaited, so the entries open without waiting for the server.
      void notificationsMgr.markAsSeen();
      // Phones go to the page even if a drop-down was passed, and so do desktops without one.
      if (openDropdown && !isMobile) openDropdown(event);
      else openNotificationsPage();
    };
    document.addEventListener('click', onClick);
    // A listener left behind would run before the new one, take the click and call an outdated
    // `openDropdown`.
    return () => document.removeEventListener('click', onClick);
  }, [openDropdown, isMobile]);

  return (
    <BellLink
      ref={ref}
      className={`clickable notification-bell${platformClass[platform]}`}
      href={NOTIFICATIONS_ROUTE}
      role={isMobile ? 'link' : 'button'}
      tabIndex={0}
      aria-label={we.i18n.get('settings.notifications.title')}
      aria-description={count}
      aria-haspopup={isMobile ? 'false' : 'grid'}
      data-menu-item-id={NOTIFICATIONS_PAGE_ID}
      data-page-id={NOTIFICATIONS_PAGE_ID}
    >
      <Icon char={NOTIFICATION_BELL_ICON} />
      {count && <Badge className={UNSEEN_COUNT_CLASS_NAME} data-count={count} />}
    </BellLink>
  );
}

/**
 * Only this way of opening is tracked here; the drop-down's opener gets the bare event and has to
 * do its own tracking.
 */
function openNotificationsPage() {
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.NOTIFICATION_CENTER_VIEWED, {
    type: 'notifications',
    source: 'Mobile Notification Center',
  });
  NavigationMgr.goTo(NOTIFICATIONS_ROUTE);
}

/** For hand-built menus. */
export const renderNotificationBell = (openDropdown?: NotificationBellProps['openDropdown']) =>
  renderToFragment(
    <BaseProviders>
      <NotificationBell platform={App.platform} isMobile={App.isMobile} openDropdown={openDropdown} />
    </BaseProviders>,
  );
