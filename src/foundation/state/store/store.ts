/** The page's state container: records and small pieces of state that several newer screens share. */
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

// The checks are off because older screens update the same posts in place, and actions may contain the query cache.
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
