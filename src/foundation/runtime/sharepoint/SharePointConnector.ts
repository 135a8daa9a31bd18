/**
 * Lets the app run inside a SharePoint web part. Instead of navigating inside its frame, it asks the hosting page to
 * open each target in a dialog, and it handles the messages of that page. The navigation loads it in this embed mode.
 */
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import { logger } from '../../app/logger';
import type {} from '../../app/navigationGlobals';
import { LocalStore } from '../../state/storage/LocalStore';
import './embedding.css';

/** Set by single sign-on: the navigation that follows it must not open a dialog. */
const SKIP_NEXT_DIALOG = 'SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN';

interface Message {
  command: string;
  url?: string;
  data?: object;
}

class SharePointConnector {
  private readonly targetWindow = window.parent;
  private readonly hosts = App.getWhitelabelOption('sharePointHosts');

  installPostMessage() {
    if (!this.targetWindow || this.targetWindow === window) {
      logger.warn('Unable to install postMessage communication to SharePoint web-part: no parent window.');
      return;
    }
    NavigationMgr.beforeNavigation = this.openInDialog;
    window.addEventListener('message', this.receive);
    this.send({ command: 'register', url: location.href, data: { loggedIn: we.authMgr.hasUser() } });
  }

  private send(message: Message) {
    for (const origin of this.hosts ?? ['*']) this.targetWindow.postMessage(JSON.stringify(message), origin);
  }

  /** Returns false, which cancels the navigation inside the frame. */
  private readonly openInDialog = (address: string, options?: object) => {
    if (
      FlagMgr.has(FeatureFlag.SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN) &&
      LocalStore.getItem(SKIP_NEXT_DIALOG)
    ) {
      LocalStore.setItem(SKIP_NEXT_DIALOG, null);
      return false;
    }
    // An event refers to DOM nodes and cannot be sent in a message.
    const data = { ...options, event: undefined };
    const url = we.util.ui.getEmbedModeLink(address, 'sharepoint-dialog');
    this.send({ command: 'openDialog', url, data });
    return false;
  };

  private readonly receive = (event: MessageEvent) => {
    if (event.source !== this.targetWindow || this.hosts?.includes(event.origin) === false) return;
    try {
      obey(JSON.parse(event.data));
    } catch {
      // Not a message of the web part.
    }
  };
}

function obey({ command, url, data }: { command: string; url: string; data: { visible?: boolean } }) {
  if (command === 'navigate') navigate(url);
  else if (command === 'tn_logout') signOut(url);
  else if (command === 'setScrollbar')
    document.documentElement.classList.toggle('embed-hide-scroll', data.visible !== true);
}

/** The app then starts again, and opens `url` after the next sign-in. */
function signOut(url: string) {
  we.api.logout('Sharepoint postMessage').done(() => void LocalStore.setItem('after-signin-url', url));
}

/** Only http and https URLs: a "javascript:" URL would run with the app's rights. */
function navigate(url: string) {
  if (!url || url === location.href) return;
  const { protocol, href } = new URL(url, location.href);
  if (protocol === 'https:' || protocol === 'http:') location.assign(href);
}

export const sharePointConnector = new SharePointConnector();
sharePointConnector.installPostMessage();
