/** Shows browser users how to get the phone app: store badges, or the branch's own download with instructions. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { NativePlatform } from '~/foundation/server/records';
import type { NavigationData } from '~/navigation/page';
import { rememberWantedPage } from '~/navigation/routes/wantedPage';
import { getPublicLoginHint } from '~/ui/util/ui/signInHint';
import { BaseSettingsPage } from '../settings/BaseSettingsPage';
import { renderInstallSteps, renderSection } from './downloadTables';
import './download.css';

/**
 * Builds the page body from the app links for the chosen platform. Showing the page settles the
 * platform first, from the navigation data or else from the phone itself, and redraws a page that
 * already has a scroller if the choice has changed. Rendering turns each section into a table and
 * places one block of install steps after the first direct download.
 */
const toPlatform = (name: unknown) =>
  (['ios', 'android'] as const).find(platform => platform === String(name).toLowerCase());

class DownloadPage extends BaseSettingsPage {
  /** If undefined, both platforms are shown. */
  private platform?: NativePlatform;

  /**
   * For example, `iOS` in the data gives `ios`, while an unknown name falls back to the phone's
   * platform. On desktops the fallback is `false`, which matches no name and leaves both platforms
   * shown.
   */
  override show(data: NavigationData = {}) {
    const platform = toPlatform(data.platform) ?? toPlatform(App.isMobile && App.platform);
    const hasChanged = platform !== this.platform;
    // Has to be stored before the redraw, because `render` reads the field.
    this.platform = platform;
    if (hasChanged && this.scroller) this.render(this.scroller);
    return super.show(data);
  }

  protected override opensAsOverlay({ forceOverlay }: NavigationData) {
    return App.isMobile && !!forceOverlay;
  }

  protected override hasHeader() {
    return !App.isMobile || this.isOverlay;
  }

  protected render(scroller: HTMLElement) {
    const tables: HTMLElement[] = [];
    let instructions: HTMLElement | undefined;
    for (const section of we.authMgr.getAppLinks(this.platform)) {
      const table = renderSection(section);
      tables.push(table);
      if (section.type !== 'directDownloadPage') continue;

      // Created once: later direct download sections add their steps to the same row instead of a
      // second block.
      if (!instructions) {
        instructions = domUtil.createEl('div', 'download-table');
        domUtil.createEl('div', 'download-row description', null, null, instructions);
        tables.push(instructions);
      }
      instructions.firstElementChild?.append(
        ...section.links.map(({ platform }) => renderInstallSteps(platform)),
      );
      if (!App.isMobile && this.platform)
        for (const { classList } of [table, instructions]) classList.add('single-platform');
    }
    // The links belong to the company, which is only known after the sign-in.
    const needsSignIn = !tables.length && !we.authMgr.getUser();
    if (needsSignIn) rememberWantedPage('/download');
    // Replaces what an earlier call rendered, so drawing again adds no duplicates.
    scroller.replaceChildren(...(needsSignIn ? [getPublicLoginHint()] : tables));
  }
}

export const downloadPage = new DownloadPage('download', we.i18n.get('download.title'), '');

declare global {
  interface TrovaneUi {
    download?: DownloadPage;
  }
}
zura.deploy('trovane.ui.download', () => downloadPage);
