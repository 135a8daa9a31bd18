/**
 * A widget without editor support that shows its stored markup. On content pages, and with a preview flag, it also runs
 * an external script.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import uiUtil from '~/ui/util/ui';
import type { ContentWidget, WidgetConfig } from '../ContentWidget';

/** The script runs in the user's session, so its connection must be secure. */
function isSecureSource(source: string): boolean {
  try {
    const { protocol, host } = new URL(source, document.baseURI);
    return protocol === 'https:' || (protocol === location.protocol && host === location.host);
  } catch {
    return false;
  }
}

export class ExternalScript implements ContentWidget {
  static readonly version = '1.0.0';
  widget: HTMLElement | null = null;
  private readonly source: string;

  constructor(readonly config: WidgetConfig = {}) {
    const source = String(config['script-src'] ?? '');
    this.source = source && `${source}${source.includes('?') ? '&' : '?'}v=${Date.now()}`;
  }

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  afterRender() {
    if (this.widget) uiUtil.loadImages(this.widget, true);
  }

  private _initUI(): HTMLElement {
    const widget = domUtil.createEl('div', 'external-script-widget', uiUtil.sanitize(this.config.innerHTML));
    const { isEditor, isContentPage } = this.config;
    const mayRun = !isEditor && isContentPage && FlagMgr.has(FeatureFlag.PREVIEW_EXTERNAL_SCRIPT_WIDGET);
    if (mayRun && this.source && isSecureSource(this.source))
      domUtil.createEl('script', null, null, { src: this.source }, widget);
    return widget;
  }
}

zura.deploy('trovane.content.widgets.ExternalScript', () => ExternalScript);
