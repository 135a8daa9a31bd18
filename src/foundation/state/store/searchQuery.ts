/** The text in the search field, shared by header and search page. */
import { ActionTypes } from './actionTypes';
import type { RootState } from './store';

export const setSearchQuery = (value: string) =>
  ({ type: ActionTypes.SEARCH_SET_QUERY, payload: { value } }) as const;

type SearchAction = ReturnType<typeof setSearchQuery>;

export const searchQueryReducer = (state = '', action: SearchAction): string =>
  action.type === ActionTypes.SEARCH_SET_QUERY ? action.payload.value : state;

export const selectSearchQuery = (state: RootState): string => state.searchQuery;
