/** Imported by the start of the app: from then on failed backend calls go through the server-exception manager. */
import { registerErrorMgr } from '../api/serverExceptions';

registerErrorMgr(() => import('./errorMgr'));
