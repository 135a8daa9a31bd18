/**
 * Returns the signed-in user, and renders again when their name, picture or another built-in profile field changes.
 */
import { useEffect, useReducer } from 'react';

export function useOwnUser() {
  const [, rerender] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    we.authMgr.on('userSystemProfileFieldChanged', rerender);
    return () => void we.authMgr.off('userSystemProfileFieldChanged', rerender);
  }, []);
  return we.authMgr.getUser();
}
