/** Where the buttons of a page stand in its header. */
import type { ReactElement } from 'react';
import { App } from '~/foundation/app/App';
import { useRoutePage } from './RoutePageContext';

export interface HeaderSides {
  left?: ReactElement[];
  right?: ReactElement[];
}

/** On iOS a page that was opened from the menu has its way back on the left, and its buttons beside it. */
export function useHeaderButtonSides(
  buttons: ReactElement[] | undefined,
  kind: 'page' | 'post' | (string & {}) = 'page',
): HeaderSides {
  const { isMainPage, isOverlay } = useRoutePage();
  if (kind === 'post') return { right: buttons };
  if (kind !== 'page') return {};
  return isMainPage || !App.isIOS || isOverlay ? { right: buttons } : { left: buttons };
}
