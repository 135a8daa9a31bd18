import type { StackEntry } from '~/foundation/app/navigationGlobals';

/** Reopens a shown chat, so that a changed chat setting applies. */
export function reopenChat(page?: StackEntry | null) {
  if (page?.id === 'chat') NavigationMgr.goTo(`/content/chat/${page.menuItemID}`);
}

/** Call it when a settings overlay closes. */
export const chatOptOutCheck = () => reopenChat(NavigationMgr.history.at(-2));
