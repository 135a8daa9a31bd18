/** Call it when a settings overlay closes: reopens a chat beneath it, so that a changed chat setting applies. */
export function chatOptOutCheck() {
  const beneath = NavigationMgr.history.at(-2);
  if (beneath?.id === 'chat') NavigationMgr.goTo(`/content/chat/${beneath.menuItemID}`);
}
