/**
 * `we.util.ui`: helper functions for all screens, one module per concern. Members are also passed on as plain
 * callbacks, so none of them relies on `this`.
 */
import { zura } from '~/foundation/app/zura';
import { isOwnMediaHost } from '../../media/mediaHosts';
import { theming } from '../../theme/theming';
import * as admin from './admin';
import { copyCSSRules } from './copyCSSRules';
import * as device from './device';
import { environment } from './environment';
import * as feedback from './feedback';
import * as focus from './focus';
import * as forms from './forms';
import * as html from './html';
import * as images from './images';
import * as languageFlags from './languageFlags';
import * as links from './links';
import { openLink } from './openLink';
import * as people from './people';
import * as scrolling from './scrolling';
import * as signInHint from './signInHint';

const ui = {
  ...environment,
  ...links,
  openLink,
  isOwnMediaHost,
  ...scrolling,
  ...html,
  ...feedback,
  ...forms,
  ...device,
  ...languageFlags,
  copyCSSRules,
  ...focus,
  ...signInHint,
  ...images,
  ...people,
  ...admin,
  ...theming,
};

declare global {
  interface WeUtil {
    ui: typeof ui;
  }
}
export default zura.deploy('we.util.ui', () => ui);

// Loaded early, since it may be needed when the connection is lost.
import('../../widgets/growl/Growl').catch(() => undefined);
