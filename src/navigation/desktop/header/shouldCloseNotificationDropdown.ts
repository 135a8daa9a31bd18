/** Whether a click closes the notifications that hang from the desktop's bar. */
export function shouldCloseNotificationDropdown({ target }: Pick<MouseEvent, 'target'>): boolean {
  if (!(target instanceof Element)) return true;
  // Marks an entry read, and may have left the list by now.
  if (target.classList.contains('tooltip-trigger')) return false;
  return !target.closest('.notification-dropdown') || !!target.closest('a.notification-center-entry');
}
