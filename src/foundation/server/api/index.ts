/**
 * `we.api`: one method per operation of the backend, each returning a deferred. Used by the older screens, the sign-in
 * and the start of the app. Methods are also passed on as plain callbacks, so none of them relies on `this`.
 */
import { zura } from '../../app/zura';
import * as account from './account';
import * as analytics from './analytics';
import { abortCall, call } from './call';
import * as chat from './chat';
import * as comments from './comments';
import * as failures from './failures';
import * as media from './media';
import * as news from './news';
import * as pages from './pages';
import * as people from './people';
import { search } from './search';
import * as session from './session';

export type { ApiError } from './ApiError';
export type { ApiCall, ApiCallParams } from './call';

export const api = {
  call,
  abortCall,
  /** Characters that never occur in an id; they are removed from configured ids. */
  regexUnsafeApiUrlParts: /[/\\?#%;]/g,
  ...failures,
  ...session,
  ...account,
  ...pages,
  ...news,
  ...comments,
  ...media,
  ...people,
  ...chat,
  ...analytics,
  search,
};

declare global {
  interface We {
    api: typeof api;
  }
}

export default zura.deploy('we.api', () => api);
