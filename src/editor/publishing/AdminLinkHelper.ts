/**
 * Links from the app's quick editors to the full editor in the administration, which has another name in some branches.
 */

import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import './adminLinkHelper.css';

export const AdminLinkHelper = {
  getPrefix: () => (FlagMgr.has(FeatureFlag.LOCALISATION_ORVEND) ? 'Studio' : 'Admin'),

  /** Adds the button and a tooltip that explains where it leads. */
  appendOpenInPanelBtn(element: Element) {
    const area = AdminLinkHelper.getPrefix().toLowerCase();
    const attributes = { type: 'button', tabindex: -1 };
    domUtil.createEl(
      'button',
      null,
      we.i18n.getMarkup(`post.${area}-link.switch-to-full.btn`),
      attributes,
      element,
    );
    domUtil.createEl(
      'p',
      'tooltip left',
      we.i18n.getMarkup(`post.${area}-link.switch-to-full`),
      null,
      element,
    );
  },

  /** Adds the link to the corner of a dialog. */
  addFullEditorLink(dialogBox: Element, href: string) {
    const attributes = { href, target: '_blank', rel: 'noopener' };
    const link = domUtil.createEl('a', 'open-full-editor tooltip-parent', null, attributes, dialogBox);
    AdminLinkHelper.appendOpenInPanelBtn(link);
  },
};
