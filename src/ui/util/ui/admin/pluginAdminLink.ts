/** The button that opens a plugin's back office for its managers, in a frame. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { IconChar } from '../../../icons/IconChar';
import { getOpenDialogs } from '../../../widgets/dialog/openDialogs';
import { sanitize } from '../html';
import { sanitizeURL } from '../links';
import { openLink } from '../openLink';
import { type AdminButton, createAdminButton } from './adminButton';
import { _sendTrackingEvent, type Tracked } from './adminLink';

interface PluginAdminLink extends Tracked {
  /** The back office's URL. */
  link?: string;
  /**
   * Text of the button itself; the title of the back office comes from the fields below.
   */
  buttonText?: string;
  /**
   * First choice for the title in the dialog, and the only source of it on a phone.
   */
  headerText?: string;
  /**
   * Last choice for the dialog's title, after headerText and textLong.
   */
  text?: string;
  textLong?: string;
  /**
   * Read only by the dialog, which then adds a link to the full editor.
   */
  fullEditorLink?: string;
  /**
   * Used as a class of the icon, and only together with asButton; "right" if left out.
   */
  side?: string;
  asButton?: boolean;
  noIcon?: boolean;
  asOverlay?: boolean;
  isMainPage?: boolean;
  /** Called when the back office is closed on a phone. */
  callback?: () => void;
}

/**
 * Without a link there is nothing to open, so callers have to expect undefined.
 */
export function getPluginAdminLink(record: PluginAdminLink): AdminButton | undefined {
  const { link, buttonText = '', side = 'right', noIcon, asButton, asOverlay, isMainPage } = record;
  if (!link) return undefined;
  return createAdminButton({
    kind: 'plugin-admin-link',
    link,
    text: buttonText,
    glyph: IconChar.settings2,
    glyphClass: asButton ? side : '',
    iconFirst: true,
    noIcon,
    asButton,
    asOverlay,
    isMainPage,
    onClick: event => openBackOffice(record, event),
  });
}

function openBackOffice(record: PluginAdminLink, event: Event) {
  // Otherwise the browser could also follow the link that the button carries.
  event.preventDefault();
  _sendTrackingEvent(record);
  if (!App.isMobile) return _showAdminDialog(record);
  // In the browser on iOS, the same tap would also hit what is beneath the overlay.
  if (App.isIOS && !App.isNative) event.stopPropagation();
  const { headerText: title, callback, link } = record;
  openLink({ title, iframe: true, animation: 'slide-bottom', callback }, link);
}

const FREE_HEIGHT = 300;
/**
 * The frame leaves 300 pixels of the window free but is never lower than 500: a window of 1000
 * gives 700, one of 700 would give 400 and gets 500. The minimum applies below a window height of
 * 800.
 */
const MIN_HEIGHT = 500;

/**
 * Loads the dialog and the editor's helper on demand, so the dialog appears some time after this
 * function has returned.
 */
export function _showAdminDialog(record: PluginAdminLink) {
  const show = () =>
    zura
      .loadJS(import('../../../widgets/dialog/Dialog'), import('~/editor/publishing/AdminLinkHelper'))
      .done(([{ Dialog }, { AdminLinkHelper }]) => {
        // Empty strings are skipped as well, so an empty headerText still falls back to the next
        // text.
        const title = record.headerText || record.textLong || record.text;
        const frame = domUtil.createEl('iframe', null, null, {
          src: sanitizeURL(record.link),
          title,
          width: '100%',
          height: Math.max(MIN_HEIGHT, window.innerHeight - FREE_HEIGHT),
          frameborder: 0,
        });
        // The type is written out because the handler refers to the dialog within its own
        // initialiser, where TypeScript cannot infer it. With autoHide off, the handler has to
        // hide the dialog itself.
        const dialog: InstanceType<typeof Dialog> = new Dialog(
          {
            type: 'alert',
            headline: sanitize(title),
            cssClass: 'wide edit-plugin',
            content: frame,
            cancelButtonText: we.i18n.get('cancel'),
            okButtonText: we.i18n.get('close'),
            autoHide: false,
          },
          () => dialog.hide(),
        );
        frame.contentWindow?.postMessage('init', window.location.origin);
        if (record.fullEditorLink) AdminLinkHelper.addFullEditorLink(dialog._inner, record.fullEditorLink);
      });
  // An open dialog has to finish closing first.
  if (getOpenDialogs().length) setTimeout(show, 150);
  else show();
}
