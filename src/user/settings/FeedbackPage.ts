/** Support and feedback: app links, help guide, recommendations, support mail and the welcome tutorial. */
import { zura } from '~/foundation/app/zura';
import { BaseSettingsPage } from './BaseSettingsPage';
import { createList } from './lists';
import { createSupportRows, createWelcomeRow } from './supportRows';

/**
 * Fills the scroller with two lists, the support rows under the page's title and a separate group
 * for the welcome row. One instance is created when the module loads and serves both the export
 * and the entry deployed through zura.
 */
class FeedbackPage extends BaseSettingsPage {
  protected render(scroller: HTMLElement) {
    scroller.append(
      createList('', this.title, createSupportRows(this)),
      createList('welcome-group', null, [createWelcomeRow()]),
    );
  }
}

export const feedbackPage = new FeedbackPage('settings-feedback', we.i18n.get('settings.feedback'));

declare global {
  interface WeUi {
    settings?: WeUiSettings;
  }
  interface WeUiSettings {
    feedback?: FeedbackPage;
  }
}
zura.deploy('we.ui.settings.feedback', () => feedbackPage);
