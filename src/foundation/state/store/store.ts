/** The page's state container: records and small pieces of state that several newer screens share. */
import { applyMiddleware, combineReducers, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { commentReducer } from './comments';
import { installationReducer } from './installations';
import { menuReducer } from './menu';
import { postReducer } from './posts';
import { searchQueryReducer } from './searchQuery';

/**
 * These keys are the shape of the state. Selectors read them by name, as `selectSearchQuery` does
 * with `searchQuery`, so a key can only be renamed together with its selectors.
 */
const reducer = combineReducers({
  installation: installationReducer,
  post: postReducer,
  comment: commentReducer,
  menu: menuReducer,
  searchQuery: searchQueryReducer,
});

/**
 * Without a preloaded state each reducer starts from its own default. The thunk middleware allows
 * functions to be dispatched as well as plain actions.
 */
export const store = createStore(reducer, undefined, applyMiddleware(thunk));

export type RootState = ReturnType<typeof reducer>;
export type AppDispatch = typeof store.dispatch;

globalThis.store = store;

declare global {
  var store: typeof import('./store').store;
}
