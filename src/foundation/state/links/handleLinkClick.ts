/** Handles a click on a link in page content: opens it in the app, in a sheet, in the system or in the browser. */
import { App } from '../../app/App';
import { Accessibility } from '../../runtime/accessibility/Accessibility';
import { postReferrerMgr } from './postReferrer';

/** Links in these containers are handled by their own screens. */
const ownHandling = '.rich-text, .news-feed-post-link';
const defaultHandling = 'default-link-handling';

/** The native shells open the URL; in a browser the click event is passed on. */
const linkOrEvent = (href: string, event?: Event) => (App.isNative ? href : event);

export function handleLinkClick(event: Event): void {
  if (!Accessibility.isTriggerEvent(event) || Accessibility.cancelEventIfPrevented(event)) return;
  const link = (event.target as Element | null)?.closest?.('a');
  if (!link || link.closest(ownHandling)) return;

  const { openLink, parseInternalLink } = we.util.ui;
  if (link.classList.contains('legal-link')) {
    openLink({ animation: 'slide-bottom', useDefault: !App.isNative, iosNavbar: false }, event);
    return;
  }

  const href = link.getAttribute('href') ?? '';
  const path = parseInternalLink(null, href);
  if (path) {
    event.preventDefault();
    event.stopPropagation();
    postReferrerMgr.derivePostReferrerFromEvent(event);
    NavigationMgr.goTo(path, { forceOverlay: App.isMobile });
  } else if (warnExternalLink(link)) {
    event.preventDefault();
    event.stopPropagation();
  } else openLink({ useDefault: !(App.isIOS && App.isNative) }, linkOrEvent(href, event));
}

/** Asks before an external site opens, if the branch wants that. Returns whether the link was handled. */
export function warnExternalLink(link: HTMLAnchorElement): boolean {
  if (!needsWarning(link)) return false;
  void showWarning(link.getAttribute('href') ?? '');
  return true;
}

/** Only for links that do not lead into the app. */
export function needsWarning(link: HTMLAnchorElement): boolean {
  const href = link.getAttribute('href') ?? '';
  // An anchor on the page, or no link at all.
  if (!href || href.startsWith('#')) return false;
  const isLeftToPlatform = [link, link.parentElement].some(element =>
    element?.classList.contains(defaultHandling),
  );
  if (!App.getWhitelabelOption('showExternalLinkWarning') || isLeftToPlatform || /^mailto:/i.test(href))
    return false;
  // The files that the company has uploaded.
  return !we.util.ui.isOwnMediaHost(href);
}

async function showWarning(href: string) {
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  const { get } = we.i18n;
  new Dialog(
    {
      type: 'confirm',
      headline: get('post.link.external.warning.headline'),
      content: get('post.link.external.warning.text'),
      cancelButtonText: get('post.link.external.warning.cancel'),
      okButtonText: get('post.link.external.warning.ok'),
      okButtonLink: href,
    },
    (event?: Event) => {
      // The button is a link itself, which the shell would open, too.
      if (App.isNative) event?.preventDefault();
      we.util.ui.openLink({ useDefault: App.isNative && !App.isIOS }, linkOrEvent(href, event));
    },
  );
}
