/** Makes the logo a link to the home page on desktops. The router handles clicks on "home-link". */
import { App } from '~/foundation/app/App';

export function makeHomeLink(logo: HTMLElement | null) {
  const isHome = `/${we.currentURL}` === we.getHomeLink();
  if (!logo || App.isMobile || isHome) return;
  const name = we.i18n.get('home');
  const attributes = { title: name, alt: name, 'aria-hidden': 'false', role: 'link', tabindex: '0' };
  logo.classList.add('home-link');
  for (const [attribute, value] of Object.entries(attributes)) logo.setAttribute(attribute, value);
  logo.addEventListener('keydown', ({ key }) => key === 'Enter' && logo.click());
}
