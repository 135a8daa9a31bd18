/** Runs while a settings overlay closes: a chat beneath it opens afresh, with the chat setting as it is now. */
export function chatOptOutCheck() {
  const beneath = NavigationMgr.history.at(-2);
  if (beneath?.id === 'chat') NavigationMgr.goTo(`/content/chat/${beneath.menuItemID}`);
}
