/** The bell that leads into the notification centre, with the number of entries not seen yet. */
import { type Ref, useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { Platform } from '~/foundation/server/records';
import { renderToFragment } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { Icon } from '~/ui/icons/Icon';
import { notificationsMgr } from './notificationsMgr';

const BELL_ICON = 'r';
const HIGHEST_COUNT = 9;

const platformClass: Record<Platform, string> = { android: ' item menu-list', ios: ' item', web: '' };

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
`;
const BellLink = styled.a`
  position: relative;
`;

export interface NotificationBellProps {
  platform: Platform;
  isMobile: boolean;
  /** On a desktop the entries open below the bell. */
  openDropdown?: (event: MouseEvent) => void;
  ref?: Ref<HTMLAnchorElement>;
}

export function NotificationBell({ platform, isMobile, openDropdown, ref }: NotificationBellProps) {
  const [unseen, setUnseen] = useState(notificationsMgr.unseen);

  useEffect(() => {
    const onUnseenCount = (event: { unseen: number }) => setUnseen(event.unseen);
    notificationsMgr.on('unseenCount', onUnseenCount);
    return () => notificationsMgr.off('unseenCount', onUnseenCount);
  }, []);

  // Menus make copies of the bell, which have no handler of their own.
  useEffect(() => {
    const onClick = (event: MouseEvent) => {
      const isBell = (event.target as Element).closest?.('a.clickable.notification-bell');
      if (!isBell || event.defaultPrevented) return;
      event.preventDefault();
      void notificationsMgr.markAsSeen();
      if (openDropdown && !isMobile) openDropdown(event);
      else openNotificationsPage();
    };
    document.addEventListener('click', onClick);
    return () => document.removeEventListener('click', onClick);
  }, [openDropdown, isMobile]);

  return (
    <BellLink
      ref={ref}
      className={`clickable notification-bell${platformClass[platform]}`}
      href="/notifications"
      role={isMobile ? 'link' : 'button'}
      tabIndex={0}
      aria-label={we.i18n.get('settings.notifications.title')}
      aria-haspopup={isMobile ? 'false' : 'grid'}
      data-menu-item-id="notifications"
      data-page-id="notifications"
    >
      <Icon char={BELL_ICON} />
      {unseen > 0 && (
        <Badge className="notifications__unseen-count">
          {unseen > HIGHEST_COUNT ? `${HIGHEST_COUNT}+` : unseen}
        </Badge>
      )}
    </BellLink>
  );
}

function openNotificationsPage() {
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.NOTIFICATION_CENTER_VIEWED, {
    type: 'notifications',
    source: 'Mobile Notification Center',
  });
  NavigationMgr.goTo('/notifications');
}

/** For the menus that build their markup by hand. */
export const renderNotificationBell = (openDropdown?: NotificationBellProps['openDropdown']) =>
  renderToFragment(
    <BaseProviders>
      <NotificationBell platform={App.platform} isMobile={App.isMobile} openDropdown={openDropdown} />
    </BaseProviders>,
  );
