/** The access area has one page, whatever the URL. */
import type { RuleGroup } from './Visit';

export const accessRules: RuleGroup = async ({ show }) => {
  if (!we.authMgr.isAccessPage()) return false;
  const { AccessSigninPage } = await import('~/signin/access/AccessSigninPage');
  return show(AccessSigninPage, undefined, '/access');
};
