/** One app of the launchpad, ready to be rendered and opened. */
import type { IconRecord, LaunchpadApp } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { parseInternalLink, sanitizeURL } from '~/ui/util/ui/links';

export class LaunchpadEntry {
  private constructor(
    readonly id: string,
    readonly title: string,
    /** A path of the app, or a URL outside it; empty when that is unsafe. */
    readonly href: string,
    readonly isExternal: boolean,
    /** Leaves the app also in the phone's shell. */
    readonly enforceNewWindow: boolean,
    readonly usageCount: number,
    readonly icon?: IconRecord,
  ) {}

  static fromResponseApp(this: void, app: LaunchpadApp): LaunchpadEntry {
    const path = parseInternalLink(null, app.link, true);
    const href = path || sanitizeURL(app.link) || '';
    return new LaunchpadEntry(
      app.id,
      toPlainText(app.title),
      href,
      !path,
      !!app.enforceNewWindow,
      app.usageCount ?? 0,
      app.image,
    );
  }
}
