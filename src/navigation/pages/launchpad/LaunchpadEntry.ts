/** One app of the launchpad, prepared for rendering. */
import type { IconRecord, LaunchpadApp } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { parseInternalLink, sanitizeURL } from '~/ui/util/ui/links';

export class LaunchpadEntry {
  private constructor(
    readonly id: string,
    readonly title: string,
    /** An app path or an external URL; empty if the URL is unsafe. */
    readonly href: string,
    readonly isExternal: boolean,
    /** Opens outside the app, even in the phone shell. */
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
