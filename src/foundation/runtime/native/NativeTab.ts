/** An in-app browser tab of the phone shell. */

import { App } from '../../app/App';
import type { RuntimeTab, TabClosed } from '../RuntimeAdapter';
import type { ShellTab } from '../shell';
import { DEFAULT_RGBA, hexToRgba } from './colors';
import { getTheme } from './getTheme';

export class NativeTab implements RuntimeTab {
  private closed = false;

  constructor(private readonly tab: ShellTab) {
    tab.addListener('closed', () => {
      this.closed = true;
    });
  }

  get isClosed() {
    return this.closed;
  }

  async open({ url, title }: { url: string; title?: string }) {
    if (this.closed) return;
    await this.openUrl(url);
    if (title) await this.setTitle(title);
  }

  /** Escapes only what is not escaped yet. */
  async openUrl(url: string) {
    const address = JSON.stringify(new URL(url).href);
    await new Promise<void>((done, failed) =>
      this.tab.executeJS(`window.location.href = ${address};`, () => done(), failed),
    );
  }

  async setTitle(title: string) {
    if (App.isIOS) await new Promise<void>((done, failed) => this.tab.setTitle(title, done, failed));
  }

  async close() {
    await new Promise<void>((done, failed) => this.tab.close(done, failed));
    this.closed = true;
  }

  addListener(name: string, callback: (event: TabClosed) => void) {
    if (name === 'closed' || name === 'loadFinished') this.tab.addListener(name, callback);
  }

  async setRightButton({ icon, title, callback }: { icon: string; title: string; callback: () => void }) {
    const tint = hexToRgba(getTheme().textColor) ?? DEFAULT_RGBA;
    this.tab.addButton({ icon, title, position: 'right', tint }, callback);
  }

  executeJS(script: string, onSuccess?: (result?: unknown) => void, onError?: (error?: unknown) => void) {
    this.tab.executeJS(script, onSuccess, onError);
  }
}
