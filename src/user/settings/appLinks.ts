/** Rows with links to the phone app: download in browsers, rating and updates in the app itself. */
import { App } from '~/foundation/app/App';
import type { AppDistribution } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { openUpdate } from '~/ui/util/ui/openUpdate';
import { createLinkRow } from './lists';

/** The app itself shows only the links for its own platform. */
export const renderAppLinks = () =>
  we.authMgr.getAppLinks(we.native || undefined).flatMap(renderAppLinkSection);

function renderAppLinkSection({ type, links }: AppDistribution['sections'][number]) {
  const isDirect = type === 'directDownloadPage';
  const isUpdate = App.isNative && isDirect && we.authMgr.isUpdateAvailable();
  const isHidden = App.isNative
    ? !isUpdate && (isDirect || App.getWhitelabelOption('disableNativeRateLinks'))
    : App.getWhitelabelOption('disableNativeGetLinks');
  if (isHidden) return [];

  const usualMode = App.isNative ? 'rate' : 'download';
  const mode = isUpdate ? 'update' : usualMode;
  return links
    .filter(({ platform }) => type !== 'appleBusinessManager' || platform === 'ios')
    .map(({ platform, link }) => {
      const isPage = link.startsWith('/download/');
      // The download page is only for browsers.
      const file = isUpdate && isPage ? we.authMgr.getCustomDownloadLink() : undefined;
      const handling = isPage ? 'open-internal' : 'open-default default-link-handling';
      const classes = classNames(`platform-${platform}`, !file && handling, isUpdate && 'with-marker');
      const row = createLinkRow(
        we.i18n.get(`about.apps.${type as string}.${mode}.${platform}`),
        file ?? link,
        classes,
      );
      if (file) {
        Object.assign(row, { target: '_blank', rel: 'noopener' });
        row.addEventListener('click', openUpdate);
      }
      row.dataset.platform = platform;
      return row;
    });
}
