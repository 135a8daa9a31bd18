/** A plugin in a tab of the phone shell, with a button that toggles between front end and back office. */
import { getRuntimeAdapter, type RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import uiUtil from '~/ui/util/ui';
import type { PluginCommunicationMgr } from './messages/PluginCommunicationMgr';

/**
 * Opens a plugin in its own tab and keeps the tab's title, button and communication in line with
 * what it shows. `open` stores the content and registers the listeners; each finished load then
 * updates the button and title and starts the communication. A click on the button flips
 * `isBackOffice` and opens the other URL, whose finished load sets the button for the way back.
 */
export interface PluginTabContent {
  url: string;
  title?: string;
  backOfficeLink?: string;
  basicAuth?: boolean;
}

function getIcon(name: 'undo' | 'settings') {
  return `img/icon_${name}_${uiUtil.getBranchStatusBarStyle() === 'light_content' ? 'light' : 'dark'}.png`;
}

export class PluginTab {
  private tab?: RuntimeTab;
  private content?: PluginTabContent;
  private isBackOffice = false;

  constructor(
    private readonly communication: PluginCommunicationMgr,
    private readonly onError: (error: unknown) => void,
  ) {}

  /** Without `known`, the tab opens empty and shows the plugin once `load` has resolved. */
  open(known: PluginTabContent | undefined, load: () => Promise<PluginTabContent>) {
    return this.closeOnFailure(async () => {
      // Stays undefined while an empty tab waits for `load`, so `onLoadFinished` ignores the
      // finished load of `about:blank`.
      this.content = known;
      const { url = 'about:blank', title, basicAuth } = known ?? {};
      const tab = await getRuntimeAdapter().openTab({ url, title, basicAuth });
      this.tab = tab;
      tab.addListener('loadFinished', () => this.onLoadFinished(tab));
      // Registered before `load` is awaited, so that closing the tab during the loading also ends
      // the communication.
      tab.addListener('closed', () => this.communication.dispose());
      if (known) return this.updateButton(tab, known);
      this.content = await load();
      if (!tab.isClosed) await tab.open({ url: this.content.url, title: this.content.title });
    });
  }

  private onLoadFinished(tab: RuntimeTab) {
    if (tab.isClosed || !this.content) return;
    const prefix = this.isBackOffice ? we.i18n.get('plugin.admin-prefix') : '';
    this.updateButton(tab, this.content);
    // A missing title is not an error.
    tab.setTitle(prefix + (this.content.title ?? '')).catch(() => {});
    this.communication.start(tab);
  }

  private updateButton(tab: RuntimeTab, { url, title = '', backOfficeLink }: PluginTabContent) {
    if (!backOfficeLink) return;
    // Describes where a click leads, not what is shown. On the front end it is true and gives the
    // settings icon; in the back office it is false and gives the undo icon with the plugin's
    // title.
    const toBackOffice = !this.isBackOffice;
    void tab.setRightButton({
      icon: getIcon(toBackOffice ? 'settings' : 'undo'),
      title: toBackOffice ? we.i18n.get('plugin.admin-link', [title]) : title,
      callback: () => {
        if (tab.isClosed) return;
        this.isBackOffice = toBackOffice;
        void this.closeOnFailure(() => tab.open({ url: toBackOffice ? backOfficeLink : url, title: '' }));
      },
    });
  }

  private async closeOnFailure(action: () => Promise<void>) {
    try {
      await action();
    } catch (error) {
      // If opening the tab failed, there is none to close. A failure to close is ignored, so that
      // `onError` gets the original error.
      if (this.tab?.isClosed === false) this.tab.close().catch(() => {});
      this.onError(error);
    }
  }
}
