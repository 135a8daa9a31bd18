/** Decides on which side of the header a page's buttons appear. */
import type { ReactElement } from 'react';
import { App } from '~/foundation/app/App';
import { useRoutePage } from './RoutePageContext';

export interface HeaderSides {
  left?: ReactElement[];
  right?: ReactElement[];
}

/** On iOS a page opened from the menu has its buttons on the left, next to the back button. */
export function useHeaderButtonSides(
  buttons: ReactElement[] | undefined,
  kind: 'page' | 'post' | (string & {}) = 'page',
): HeaderSides {
  const { isMainPage, isOverlay } = useRoutePage();
  if (kind === 'post') return { right: buttons };
  if (kind !== 'page') return {};
  return isMainPage || !App.isIOS || isOverlay ? { right: buttons } : { left: buttons };
}
