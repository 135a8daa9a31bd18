/** Content of the profile page: fields and picture, chat button, additional sections and comments. */
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { User } from '~/foundation/server/records';
import { createAppLink, createTextEl } from '~/ui/util/elements';
import { name } from '~/ui/util/ui/people';
import { getShownFields } from './fieldRules';
import { ProfileForm, type SavedProfile } from './ProfileForm';
import { ProfilePicture } from './ProfilePicture';
import { renderProfileComments } from './renderProfileComments';
import { renderStaticField } from './renderStringField';

interface ProfileHost {
  isMyself: boolean;
  widget: HTMLElement;
  content: HTMLElement;
  scroller: HTMLElement;
  onSaved(saved: SavedProfile): void;
}

/**
 * The constructor builds everything and appends it to the scroller, so the order of its statements
 * is the order on the page. The owner must call `dispose` for the form and the comments.
 */
export class ProfileContent {
  readonly form?: ProfileForm;
  private readonly comments?: { dispose(): void };

  constructor(user: User, host: ProfileHost) {
    // `onSaved` is taken off the host and called without it, so the host must supply a function
    // that does not depend on `this`.
    const { isMyself, scroller, onSaved } = host;
    const fields = getShownFields(user, isMyself);
    // Pictures are saved separately and need no form. A profile in which only the picture is
    // editable gets a plain `div` and no submit button.
    if (fields.some(({ field, isEditable }) => isEditable && field.type !== 'image'))
      this.form = new ProfileForm(onSaved);
    const block = this.form?.element ?? domUtil.createEl('div');
    block.classList.add('information', isMyself ? 'myself' : 'other-user');

    // A new picture is reported as a change, but never as a new name.
    const onPictureChange = () => onSaved({ hasChanges: true, hasNewName: false });
    for (const shown of fields) {
      const { field, isEditable } = shown;
      if (field.type === 'image') {
        // Image fields of other formats are not shown at all.
        if (field.format === 'userAvatar')
          block.append(new ProfilePicture(user, isEditable, onPictureChange).element);
      } else if (isEditable) this.form?.addField(shown);
      else block.append(renderStaticField(shown, user));
    }
    // `append` would write undefined as text, so a missing button is replaced by an empty string.
    block.append(createChatButton(user, host.widget) ?? '', this.form?.submitButton ?? '');
    scroller.append(block);
    this.form?.resizeTextAreas();

    if (FlagMgr.has(FeatureFlag.THIRD_PARTY_WIDGETS) && FlagMgr.has(FeatureFlag.ORGCHART_ON_PROFILE_PAGE))
      scroller.append(createOrgChart(user));
    if (isMyself && we.authMgr.hasFlag(FeatureFlag.PREVIEW_ACHIEVEMENTS))
      scroller.append(createAchievementsLink());
    // Users who are still pending get no comment section, and `dispose` then has nothing to clean
    // up for it.
    if (user.status !== 'pending') this.comments = renderProfileComments(user, host);
  }

  dispose() {
    this.form?.dispose();
    this.comments?.dispose();
  }
}

/**
 * Returns a button only if the server has supplied a conversation link, the user is activated and
 * has not opted out, and the chat plugin is available.
 */
function createChatButton(user: User, page: HTMLElement): HTMLElement | undefined {
  const path = user.links?.conversation?.href;
  if (!path || user.status !== 'activated' || user.chatOptOut || !we.authMgr.hasPlugin('chat'))
    return undefined;
  const text = we.i18n.get('profile.info.chat', name(user));
  const button = createTextEl('button', 'default chat-direct', text, { type: 'button' });
  button.addEventListener('click', event => {
    event.preventDefault();
    // Set before navigating, so that the page already has the class when the change begins.
    page.classList.add('skip-transition');
    NavigationMgr.goTo(path);
  });
  return button;
}

/** The element is defined by an external script. */
function createOrgChart({ externalID }: User): HTMLElement {
  const chart = document.createElement('workday-org-chart');
  if (externalID) chart.setAttribute('user', externalID);
  return chart;
}

function createAchievementsLink(): HTMLElement {
  const link = createAppLink('/achievements');
  link.append(
    createTextEl('span', 'achievement-link-image', '🏆', { 'aria-hidden': true }),
    we.i18n.get('achievements.profile.link'),
  );
  link.addEventListener('click', event => {
    // Keeps the browser from following the link itself, so that the navigation stays inside the
    // app.
    event.preventDefault();
    NavigationMgr.goTo('/achievements');
  });
  const section = domUtil.createEl('section', 'achievement-section');
  section.append(createTextEl('h2', '', we.i18n.get('achievements.profile.title')), link);
  return section;
}
