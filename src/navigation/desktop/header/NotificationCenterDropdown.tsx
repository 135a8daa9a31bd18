/** The notification bell in the desktop header, with its drop-down list. */
import { useCallback, useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { lazyComponent } from '~/ui/lazyComponent';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { onFocusLeave } from '~/ui/widgets/dialog/onFocusLeave';
import { useOutsideClick } from '~/ui/widgets/dialog/useOutsideClick';
import { LoadingBlock } from '~/ui/widgets/spinner/Loader';
import { DropDown } from './DropDown';
import { shouldCloseNotificationDropdown } from './shouldCloseNotificationDropdown';

/**
 * Joins the notification bell to a drop-down panel with the inbox, both loaded on demand. The bell
 * toggles the visibility kept by useOutsideClick, and each opening is reported to ActivityTracker.
 * The inbox is first rendered when the panel opens and then stays mounted, so closing does not
 * discard its state.
 */
const NotificationBell = lazyComponent(
  async () => (await import('~/user/notifications/NotificationBell')).NotificationBell,
  { placeholder: <span className="notification-place" /> },
);
const NotificationInbox = lazyComponent(
  async () => (await import('~/user/notifications/NotificationInbox')).NotificationInbox,
  {
    placeholder: <LoadingBlock />,
    // The failure message replaces the list inside the panel, and its button calls retry; the bell
    // has its own loader and is not affected.
    renderFailure: retry => (
      <LoadFailure message={we.i18n.get('error.req-abort-bad-connection')} onRetry={retry} />
    ),
  },
);

export function NotificationCenterDropdown() {
  const { anchor, isComponentVisible, setIsComponentVisible } = useOutsideClick<HTMLAnchorElement>({
    shouldClose: shouldCloseNotificationDropdown,
  });
  // Works on the current state rather than a captured one, so the callback need not change when
  // the panel opens or closes.
  const toggle = useCallback(() => setIsComponentVisible(isVisible => !isVisible), [setIsComponentVisible]);
  // Loads the list's code and pictures only when the panel is first opened.
  const [wasOpened, setWasOpened] = useState(false);
  // Setting state during rendering makes React render again at once, before the children. The
  // check of wasOpened stops this after one round, and nothing sets it back to false.
  if (isComponentVisible && !wasOpened) setWasOpened(true);

  useEffect(() => {
    // The effect also runs on the first render and after closing; neither counts as a view.
    if (!isComponentVisible) return;
    ActivityTracker.trackActivity(ActivityTracker.EVENTS.NOTIFICATION_CENTER_VIEWED, {
      type: 'notifications',
      source: 'Desktop Notification Center',
    });
  }, [isComponentVisible]);

  // For Escape, which can hide the element that has the focus, so the bell takes it. The blur
  // handler below only hides the panel, because there the focus has moved on.
  const close = () => {
    setIsComponentVisible(false);
    anchor.current?.focus();
  };

  return (
    <ContainerStyled onBlur={onFocusLeave(() => setIsComponentVisible(false))}>
      <NotificationBell ref={anchor} platform={App.platform} isMobile={false} openDropdown={toggle} />
      <DropDown open={isComponentVisible} onClose={close}>
        {wasOpened && <NotificationInbox isMobile={false} native={false} />}
      </DropDown>
    </ContainerStyled>
  );
}

/**
 * The placeholder and the bell share one 40 px box, so the row does not shift when the bell's code
 * arrives.
 */
const ContainerStyled = styled.div`
  position: relative;
  flex: none;

  .notification-place,
  .notification-bell {
    display: flex;
    align-items: center;
    justify-content: center;
    width: 40px;
    height: 40px;
    border-radius: 50%;
    color: inherit;
    font-size: 22px;
  }

  .mouse & .notification-bell:hover {
    opacity: 0.8;
    text-decoration: none;
  }
`;
