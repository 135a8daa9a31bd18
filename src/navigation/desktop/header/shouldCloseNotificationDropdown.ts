/** Whether a click closes the notifications drop-down. */
export function shouldCloseNotificationDropdown({ target }: Pick<MouseEvent, 'target'>): boolean {
  if (!(target instanceof Element)) return true;
  // Marks an entry as read, and may already be removed from the list.
  if (target.classList.contains('tooltip-trigger')) return false;
  return !target.closest('.notification-dropdown') || !!target.closest('a.notification-center-entry');
}
