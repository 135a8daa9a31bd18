/** Holds the place of the start of sidebar and mega menu, which are still to come. */
import type { StackEntry } from '../../foundation/app/navigationGlobals';
import type { SidebarPart } from '../router/shellParts';

export async function initializeSidebarNavigation(_page: StackEntry | null): Promise<SidebarPart> {
  return (await import('../shell/sidebar/ClientSidebar')).clientSidebar;
}

export async function initializeNavigation(page: StackEntry | null) {
  await initializeSidebarNavigation(page);
}
