/**
 * Reads the query of the start URL, and removes session and passwords from the address bar, which people copy and
 * embedding pages are told.
 */
const secrets = ['sessionID', 'password', 'code', 'recoveryCode'];

export function takeParameters() {
  const { pathname, search, hash } = location;
  const query = new URLSearchParams(search);
  we.urlParameters = Object.fromEntries(query);
  // Without an action, a code may belong to the page, for example to a plugin.
  const found = secrets.filter(name => query.has(name) && (name === 'sessionID' || query.has('action')));
  if (!found.length) return;
  for (const name of found) query.delete(name);
  const rest = query.toString();
  history.replaceState(history.state, '', pathname + (rest && `?${rest}`) + hash);
}
