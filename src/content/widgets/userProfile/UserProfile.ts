/** The user profile widget: a user profile block inside a widget's frame. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { BlockWidget } from '../BlockWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';
import { toUserOption } from './UserOption';

const NAME = 'trovane.content.widgets.UserProfile';

export interface UserProfileValues extends WidgetValues {
  userId?: string;
}

export class UserProfile extends BlockWidget<UserProfileValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'user-profile-wrapper';
  protected readonly widgetClass = 'user-profile-widget';

  protected createBlock() {
    // Hands over just the stored id; no user is requested at this point.
    return domUtil.createEl('user-profile-block', null, null, { 'user-id': this.getSetting('user-id') });
  }

  protected override getOwnValues() {
    return { userId: this.getSetting('user-id') };
  }

  /**
   * Takes no rendered markup, unlike widgets edited in place, because everything it stores is in
   * the attributes.
   */
  getCode(values: UserProfileValues) {
    const attributes = { 'data-widget-conf-user-id': values.userId };
    // A missing card setting is stored as true, while an explicit false is kept, since ?? replaces
    // only null and undefined.
    return writeWidgetMarkup(NAME, { ...values, onCard: values.onCard ?? true }, attributes);
  }

  /** For a deleted user the dialog opens with an empty field. */
  protected override async getDialogValues({ userId }: UserProfileValues) {
    // Without a stored id there is nobody to look up, so no request is sent.
    if (!userId) return {};
    try {
      // The await has to be inside the try block; returning the bare promise would let a failed
      // request escape the catch.
      return { user: toUserOption(await we.api.getUser(userId)) };
    } catch {
      return {};
    }
  }
}

zura.setModule(NAME, UserProfile);
