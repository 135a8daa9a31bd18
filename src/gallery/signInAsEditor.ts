/** Signs the demo's editor in, for sections that need the right to write. */
import accounts from '../../demo/accounts.json';

export async function signInAsEditor() {
  const { userName, password } = accounts.accounts[2];
  if (!we.authMgr.hasRight('ACCESS_ADMIN')) await we.api.login(userName, password);
}
