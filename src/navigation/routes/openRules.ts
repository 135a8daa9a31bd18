/** URLs that need no sign-in, and pages that take precedence over all others: a failed start, a locked app. */
import { App } from '~/foundation/app/App';
import { isExternalPath } from '../router/paths';
import { pathOf, type RuleGroup, type Visit } from './Visit';

const downloadNames = ['download', 'install', 'get'];
/**
 * Matches the whole segment in any case, so "IOS" counts but "ios2" does not.
 */
const phoneSystem = /^(ios|android)$/i;

/**
 * Downloads, legal documents and the about pages come before the check for a failed start, so they
 * can still be opened then. All of these rules run before the sign-in gate.
 */
export const openRules: RuleGroup = async visit => {
  const { segments, show } = visit;
  const [first, second] = segments;

  if (isExternalPath(visit.path)) {
    const { RoutedPage } = await import('../routed/RoutedPage');
    return show(new RoutedPage('/external', visit.data), undefined, '/external');
  }
  if (downloadNames.includes(first) && !App.isNative) return openDownload(visit);
  if (first === 'legal') {
    const { legalPage } = await import('~/signin/legal/LegalPage');
    return show(legalPage, { documentSlug: second }, pathOf('/legal', second));
  }
  if (await aboutRules(visit)) return true;

  // An empty object counts as no error, as do null and undefined.
  if (Object.keys(we._haltLoadErrorOrUpdate ?? {}).length) {
    await showHaltPage();
    // Loads no page, but still counts as a shown one and ends the search for a rule.
    return show(undefined);
  }
  // The page cannot be closed, so a link alone does not open it.
  if (App.isNative && we.authMgr.getUser() && we._appLocked) {
    const { lockPage } = await import('~/signin/lock/LockPage');
    return show(lockPage, undefined, '/lock');
  }
  return false;
};

/**
 * Reads the error from the global object, so a caller has to set it there first, as the handling
 * of a failed start does.
 */
export async function showHaltPage() {
  const { ErrorPage } = await import('~/start/errors/ErrorPage');
  ErrorPage.show(we._haltLoadErrorOrUpdate);
}

async function openDownload({ segments: [, target], show }: Visit): Promise<boolean> {
  const link = we.authMgr.hasABMDistributionEnabled() && we.authMgr.getABMRedemptionLink();
  // Without a link, or on Android, "redeem" opens the normal download page. With one, the browser
  // leaves the app, so no page is shown.
  if (target === 'redeem' && !App.isAndroid && link) {
    location.assign(link);
    return true;
  }
  const { downloadPage } = await import('~/user/download/DownloadPage');
  // On desktops "get/IOS" gives "IOS" and "get/other" gives an empty string, which is left out of
  // the address. Phones always get the empty string.
  const platform = App.isMobile ? '' : target && (phoneSystem.test(target) ? target : '');
  return show(downloadPage, { platform }, pathOf('/download', platform));
}

async function aboutRules({ path, segments, data, show }: Visit): Promise<boolean> {
  const [first, second] = segments;
  const recommends = first === 'recommend' || (first === 'about' && second === 'recommend');
  // If this does not apply, "about/recommend" ends at the settings below, while "recommend" alone
  // is left to later rules.
  if (recommends && we.authMgr.getUser() && !App.getWhitelabelOption('disableRecommend')) {
    const { recommendPage } = await import('~/user/recommend/RecommendPage');
    return show(recommendPage, undefined, '/about/recommend');
  }
  if (first !== 'about') return false;

  if (second === 'feedback') {
    const { feedbackPage } = await import('~/user/settings/FeedbackPage');
    return show(feedbackPage, undefined, '/about/feedback');
  }
  // With preventRouterNavigation, these two open the settings like any other about path.
  if ((second === 'app' || second === 'dependencies') && !data?.preventRouterNavigation) {
    const { RoutedPage } = await import('../routed/RoutedPage');
    const url = `/${path}`;
    const parameters = { url, forceOverlay: App.isMobile || data?.forceOverlay };
    return show(new RoutedPage(url, { ...data, ...parameters }), parameters, url);
  }
  const { SettingsPage } = await import('~/user/settings/SettingsPage');
  return show(SettingsPage, undefined, '/about');
}
