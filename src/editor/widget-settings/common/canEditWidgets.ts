/** Whether the signed-in user may restrict widgets to groups. */
export function canEditWidgets(): boolean {
  const user = we.authMgr.getUser();
  if (!user) return false;
  if (user.role?.type === 'admin' || user.role?.type === 'editor') return true;
  return we.authMgr.hasRight('ACCESS_ADMIN') && we.authMgr.hasRight('CREATE_INSTALLATION');
}
