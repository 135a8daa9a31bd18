/** The support entries. They are on the settings page or, if there are many, on the feedback page. */
import { App } from '~/foundation/app/App';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { getSupportMailInfo } from '~/ui/util/supportMailBody';
import { renderAppLinks } from './appLinks';
import type { BaseSettingsPage } from './BaseSettingsPage';
import { createButtonRow, createLinkRow, type Row } from './lists';
import { SupportMailLink } from './SupportMailLink';

/**
 * Decides where the support entries go and builds their rows. Each whitelabel option removes an
 * entry, and the tutorial adds one if it is active and has parts; the resulting number determines
 * whether a separate feedback page is needed.
 */
function hasTutorial() {
  const { tutorialActive, tutorialParts } = we.authMgr.getBranchConfig() ?? {};
  return !!tutorialActive && !!tutorialParts?.length;
}

export function needsFeedbackPage() {
  const options = ['disableRecommend', 'disableSupportEmail', 'disableSupportPage'] as const;
  // Three enabled entries without a tutorial give 3, so the feedback page is used. With one
  // disabled it is 2 and they stay on the settings page, unless a tutorial brings the sum back to
  // 3.
  return options.filter(option => !App.getWhitelabelOption(option)).length + Number(hasTutorial()) > 2;
}

export const createSupportRows = (page: BaseSettingsPage): Row[] => [
  ...renderAppLinks(),
  !App.getWhitelabelOption('disableSupportPage') && createHelpRow(),
  we.authMgr.hasUser() &&
    !App.getWhitelabelOption('disableRecommend') &&
    createLinkRow(we.i18n.get('about.recommend'), '/about/recommend'),
  !App.getWhitelabelOption('disableSupportEmail') && page.host(<SupportMailLink {...getSupportMailInfo()} />),
];

function createHelpRow() {
  const row = createLinkRow(we.i18n.get('support.helpdesk'), we.i18n.get('support.link'), 'open-native');
  return Object.assign(row, { target: '_blank', rel: 'noopener' });
}

/**
 * Without a tutorial this is `false`, which the list skips. The welcome module is loaded on the
 * first click.
 */
export const createWelcomeRow = (): Row =>
  hasTutorial() &&
  createButtonRow(we.i18n.get('about.welcome'), 'with-arrow', () => {
    import('~/signin/welcome/welcome').then(({ welcome }) => welcome.show(true), reportLoadFailure);
  });
