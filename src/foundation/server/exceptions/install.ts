/** Imported when the app starts: failed backend calls are then passed to the server-exception manager. */
import { registerErrorMgr } from '../api/serverExceptions';

registerErrorMgr(() => import('./errorMgr'));
