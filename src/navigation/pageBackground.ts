/** How a content page sits on the screen of a desktop: with its own ground or without, in one column or wide. */
import { App } from '~/foundation/app/App';

/** Phones write these classes on the page itself. */
export function applyPageBackgroundClasses(showsBackground = true, isWide = false) {
  if (App.isMobile) return;
  const { classList } = document.documentElement;
  classList.toggle('without-page-background', showsBackground === false);
  classList.toggle('wide-mode', isWide);
}
