/** Updates the URL to the shown conversation on a desktop. */
const DELAY = 10;

export class ConversationURL {
  private timer?: ReturnType<typeof setTimeout>;
  /** Whether the user has chosen a conversation that the URL does not contain yet. */
  hasNewChoice = false;

  constructor(private readonly installation: { id: string; menuItemID?: string }) {}

  /** Only the user's own choice creates a history entry, so that Back can leave the chat. */
  update(conversationID: string, isUserChoice: boolean) {
    this.cancel();
    const url = this.getURL(conversationID);
    if (location.pathname.startsWith(url)) return;
    this.hasNewChoice = isUserChoice;
    const navigate = () => {
      this.hasNewChoice = false;
      // The user may already be leaving for another page.
      if (!location.pathname.includes('/chat/') || location.pathname.startsWith(url)) return;
      if (isUserChoice) NavigationMgr.goTo(url);
      else NavigationMgr.browserHistory.replace(null, url);
    };
    this.timer = setTimeout(() => NavigationMgr.browserHistory.afterStep(navigate), DELAY);
  }

  cancel() {
    clearTimeout(this.timer);
    this.hasNewChoice = false;
  }

  private getURL(conversationID: string) {
    const { id, menuItemID } = this.installation;
    if (we.authMgr.isAdminPanel()) return `/admin/plugin/chat/${menuItemID ?? id}/${conversationID}`;
    return `/content/chat/${menuItemID ?? `${id}/i`}/${conversationID}`;
  }
}
