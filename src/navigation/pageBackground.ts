/** Applies the layout settings of content pages on desktops: page background and wide mode. */
import { App } from '~/foundation/app/App';

/** Phones set these classes on the page's element instead. */
export function applyPageBackgroundClasses(showsBackground = true, isWide = false) {
  if (App.isMobile) return;
  const { classList } = document.documentElement;
  classList.toggle('without-page-background', showsBackground === false);
  classList.toggle('wide-mode', isWide);
}
