/** Loads the custom scripts that a branch has configured, each once. */
import { logger } from '~/foundation/app/logger';

/**
 * Shared by all instances of the loader, so a second one adds nothing twice. A URL is entered
 * before its script has loaded, so one that fails is not requested again.
 */
const loaded = new Set<string>();

export class CustomScriptLoader {
  constructor() {
    for (const url of we.authMgr.getBranch(false)?.config?.customJS ?? []) this.loadScript(url);
  }

  loadScript(url: string) {
    if (!url) {
      logger.warn('Empty or invalid URL. Skipping.');
      return;
    }
    if (loaded.has(url)) return;
    loaded.add(url);
    const script = document.createElement('script');
    script.src = url;
    script.dataset.src = 'customJS';
    document.body.append(script);
  }
}
