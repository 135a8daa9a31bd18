/**
 * The route table. Groups of rules are tried in order, and the first rule that matches loads and shows its page.
 * Unknown paths lead to the home page.
 */
import { App } from '~/foundation/app/App';
import { isChunkLoadError } from '~/foundation/app/isChunkLoadError';
import { logger } from '~/foundation/app/logger';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { ClientErrorType } from '~/foundation/server/api/ApiError';
import type { NavigationData, Page } from '../page';
import { withoutSharedLinkPrefix } from '../router/paths';
import { loadComponentHeader } from '../shell/header/componentHeader';
import { accessRules } from './accessRules';
import { contentRules } from './contentRules';
import { openRules, showHaltPage } from './openRules';
import { searchRules } from './searchRules';
import { signedInRules } from './signedInRules';
import { signInGate } from './signInGate';
import type { Visit } from './Visit';
import { rememberWantedPage } from './wantedPage';

type Load = (page?: Page, data?: NavigationData, canonicalURL?: string) => unknown;

const ruleGroups = [openRules, accessRules, signInGate, searchRules, contentRules, signedInRules];
let isFirstNavigation = true;
let hasLoadedPage = false;

export async function applyNavigationRules(path: string, load: Load, data?: NavigationData): Promise<void> {
  try {
    await loadComponentHeader();
    await findPage(path, load, data);
  } catch (error) {
    if (hasLoadedPage) throw error;
    await showStartFailure(error, load);
  }
}

async function findPage(path: string, load: Load, data?: NavigationData): Promise<void> {
  const visit = createVisit(withoutSharedLinkPrefix(path), load, data);
  for (const rules of ruleGroups) if (await rules(visit)) return;

  // In the public area it may be a page that only signed-in users see.
  if (isFirstNavigation && !we.authMgr.getUser() && visit.segments[0] !== 'login')
    rememberWantedPage(visit.path, visit.data);
  isFirstNavigation = false;
  NavigationMgr.goTo(we.getHomeLink(), visit.data);
}

/** The last segment "overlay" is not part of the page's path: on phones it opens the page as an overlay. */
function createVisit(path: string, load: Load, givenData?: NavigationData): Visit {
  const segments = path.split('/');
  let data = givenData;
  if (segments.at(-1) === 'overlay') {
    segments.pop();
    data = App.isMobile ? { ...data, forceOverlay: true } : { ...data };
  }
  return {
    path,
    segments,
    data,
    isFirst: isFirstNavigation,
    async show(page, parameters, canonicalURL) {
      ActivityTracker.trackPageView(segments, NavigationMgr.getPage()?.id);
      isFirstNavigation = false;
      if (page) await load(page, parameters ? { ...data, ...parameters } : data, canonicalURL);
      else await load();
      hasLoadedPage = true;
      return true;
    },
    async goOnWith(otherPath) {
      await findPage(otherPath.replace(/^\//, ''), load, data);
      return true;
    },
  };
}

/** Without a page on screen the start spinner would never disappear. */
async function showStartFailure(error: unknown, load: Load) {
  logger.error('The first page could not be opened.', error);
  we._haltLoadErrorOrUpdate = {
    type: isChunkLoadError(error) ? ClientErrorType.badConnection : ClientErrorType.unknown,
  };
  try {
    await showHaltPage();
    await load();
  } catch (failure) {
    (await import('~/start/startFailure')).showStartFailure(failure);
  }
}
