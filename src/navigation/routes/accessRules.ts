/** The access area has a single page for all URLs. */
import type { RuleGroup } from './Visit';

export const accessRules: RuleGroup = async ({ show }) => {
  if (!we.authMgr.isAccessPage()) return false;
  const { AccessSigninPage } = await import('~/signin/access/AccessSigninPage');
  return show(AccessSigninPage, undefined, '/access');
};
