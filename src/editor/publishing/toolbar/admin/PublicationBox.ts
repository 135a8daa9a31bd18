/** The toolbar box to schedule, publish and unpublish a post. */
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '~/ui/util/elements';
import { formatDate } from '~/ui/util/text/dates';
import type { BoxContext } from '../BoxContext';
import { appendBlock, appendBox, appendRow } from '../elements';
import { isDue } from '../isDue';
import type { PushSetting } from '../PostSettings';
import { renderPushSettings } from '../renderPushSettings';
import { hasPendingEnd } from '../reports';
import { renderSchedulingSettings } from './renderSchedulingSettings';
import type { ToolbarReports } from './ToolbarReports';

type SubmitAction = 'publish' | 'schedule' | 'unpublish' | 'unschedule';

/**
 * A function, so that the texts are looked up when they are needed and not while the module is
 * loading.
 */
const getCaptions = (): Record<SubmitAction, string> => ({
  publish: we.i18n.get('editor.toolbar.publication.action.publish'),
  schedule: we.i18n.get('editor.toolbar.publication.action.schedule'),
  unpublish: we.i18n.get('editor.toolbar.publication.action.unpublish'),
  unschedule: we.i18n.get('editor.toolbar.publication.action.unschedule'),
});

function getNotice(push: PushSetting, when: string): string {
  if (push === 'push') return we.i18n.get('editor.toolbar.publication.action.notice.push', when);
  if (push === 'email') return we.i18n.get('editor.toolbar.publication.action.notice.email', when);
  return we.i18n.get('editor.toolbar.publication.action.notice.both', when);
}

export class PublicationBox {
  readonly submitBtn: HTMLButtonElement;

  constructor(
    private readonly context: BoxContext,
    private readonly reports: ToolbarReports,
  ) {
    const { post } = context;
    const look = post.published ? 'light negative action-unpublish' : 'positive action-publish';
    // The button has to exist before the settings are rendered, because their change callback
    // writes its caption.
    this.submitBtn = domUtil.createEl('button', `submit ${look}`, null, { type: 'button' });
    this.submitBtn.addEventListener('click', () => void this._onSubmit());

    const body = appendBox(context, 'publication', we.i18n.get('editor.toolbar.publication.title'));
    renderSchedulingSettings(context, body, this._captionSubmitButton);
    context.addProperty('scheduling');
    // Without any allowed notification channel there is nothing to choose, so the push settings
    // are left out.
    if (post.channel?.notificationChannelsAllowed?.length) {
      renderPushSettings(context, body, this._captionSubmitButton);
      context.addProperty('push');
    }
    appendBlock(appendRow(context, body, 'submit'), 'additional visible').append(this.submitBtn);
    // The first caption is set after the settings have been rendered, as it depends on the state
    // that they fill.
    this._captionSubmitButton();
    context.addProperty('submit');
  }

  _getSubmitAction(): SubmitAction {
    const { post, settings } = this.context;
    // A published post whose date is still ahead, or whose end is pending, is unscheduled. One
    // that went out yesterday without a pending end is unpublished.
    if (post.published) return !isDue(post.published) || hasPendingEnd(post) ? 'unschedule' : 'unpublish';
    return settings.scheduling?.publishEnabled ? 'schedule' : 'publish';
  }

  /**
   * An arrow function, since it is passed on as a callback and still needs `this`.
   */
  _captionSubmitButton = () => {
    const scheduling = this.reports.getSchedulingSettings();
    // With an invalid date, the button keeps its previous caption.
    if (!scheduling) return;
    const action = this._getSubmitAction();
    const push = this.reports.getPushSettings();
    // Setting the text also removes the notice of the previous call, so notices do not pile up.
    this.submitBtn.textContent = getCaptions()[action];
    this.submitBtn.classList.toggle('pending', action === 'schedule');

    const { published, channel } = this.context.post;
    // The notice about notifications is shown only for a post that is not published yet, in a
    // published channel, and with a push setting chosen.
    if (published || !push || !channel?.published) return;
    // Without a planned start there is no day, and the notice is built with an empty time.
    const day =
      typeof scheduling.publish === 'string' && formatDate(scheduling.publish, { includeTime: false });
    const when = day ? we.i18n.get('editor.toolbar.publication.action.notice.at', day) : '';
    this.submitBtn.append(' ', createTextEl('small', 'notice', getNotice(push, when)));
  };

  _onSubmit() {
    const settings = this.reports.getSettings();
    // With an invalid date there are no settings, and nothing is saved. The user has already seen
    // the error by then.
    return settings && this.context.host.save?.({ target: this.submitBtn }, settings);
  }
}
