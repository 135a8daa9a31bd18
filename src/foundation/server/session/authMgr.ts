/**
 * `we.authMgr` knows who uses the app: the session, the user with rights and settings, the branch, the menu and how
 * the branch signs people in. The members are defined in one module per concern; none of them relies on `this`.
 */
import { App } from '../../app/App';
import { FlagMgr } from '../../app/FlagMgr';
import { zura } from '../../app/zura';
import * as branch from './branch';
import * as distribution from './distribution';
import { events } from './events';
import * as frontEnd from './frontEnd';
import { getInstallation, resetInstallations } from './installations';
import * as menu from './menu';
import * as plugins from './plugins';
import * as rights from './rights';
import * as session from './session';
import { startUp } from './startUp';
import { getUser, hasUser } from './state';
import * as user from './user';

export type { AuthEvents } from './events';
export type { TemporarySession } from './session';
export type { FeedType } from './user';

export const authMgr = {
  ...events,
  ...session,
  hasUser,
  getUser,
  ...user,
  hasUserPreventTracking: user.hasPreventTracking,
  ...rights,
  ...branch,
  ...distribution,
  ...menu,
  ...plugins,
  getInstallation,
  resetInstallations,
  ...frontEnd,
};
type AuthMgr = typeof authMgr;

declare global {
  interface We {
    authMgr: AuthMgr;
  }
}

export default zura.deploy('we.authMgr', () => {
  FlagMgr.setDeployedFlags(App.branchSnapshot?.config?.flags);
  zura.initialize(startUp);
  return authMgr;
});
