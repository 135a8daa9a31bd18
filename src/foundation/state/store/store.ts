/** The page's one state container: server records and small states that several newer screens share. */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { commentReducer } from './comments';
import { installationReducer } from './installations';
import { menuReducer } from './menu';
import { postReducer } from './posts';
import { searchQueryReducer } from './searchQuery';

const reducer = combineReducers({
  installation: installationReducer,
  post: postReducer,
  comment: commentReducer,
  menu: menuReducer,
  searchQuery: searchQueryReducer,
});

// The older screens hold the same posts and update them in place, and actions may carry the query cache.
export const store = configureStore({
  reducer,
  middleware: defaults => defaults({ immutableCheck: false, serializableCheck: false }),
});

export type RootState = ReturnType<typeof reducer>;
export type AppDispatch = typeof store.dispatch;

globalThis.store = store;

declare global {
  var store: typeof import('./store').store;
}
