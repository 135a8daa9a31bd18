/** A button for editors in a page's header: an element for the older screens, with a component for newer headers. */

import type { ReactElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Icon } from '../../../icons/Icon';
import type { ButtonStyledLink } from '../../../widgets/controls/Button';
import { createTextEl } from '../../elements';
import { sanitizeURL } from '../links';

/** Passed in by the component header, so that phones with the older header do not load them. */
export interface HeaderButtonKit {
  ButtonStyledLink: typeof ButtonStyledLink;
  Icon: typeof Icon;
}
export type RenderHeaderButton = (kit: HeaderButtonKit) => ReactElement;

/** The header renders `component`; older callers use the name `headerButton`. */
export type AdminButton = HTMLAnchorElement & {
  position: 'left' | 'right';
  component: RenderHeaderButton;
  headerButton: RenderHeaderButton;
};

interface AdminButtonOptions {
  /** Identifies the button among others in the header. */
  kind: 'admin-link' | 'plugin-admin-link' | 'create-post';
  className?: string;
  link?: string;
  text: string;
  glyph: string;
  /** Class names of the icon, for example for its side. */
  glyphClass: string;
  noIcon?: boolean;
  /** Shows only the icon, on phones. */
  asButton?: boolean;
  iconFirst?: boolean;
  asOverlay?: boolean;
  isMainPage?: boolean;
  onClick: (event: Event) => void;
}

export function createAdminButton(options: AdminButtonOptions): AdminButton {
  const { kind, link, text, glyph, noIcon, asOverlay, isMainPage, onClick } = options;
  const isPushedPage = !isMainPage && !asOverlay;
  const component: RenderHeaderButton = kit => (
    <kit.ButtonStyledLink
      role="button"
      tabIndex={0}
      className={`header-button header-button-${kind}`}
      flavor="default"
      href={sanitizeURL(link)}
      aria-label={App.isMobile ? text : undefined}
      onClick={event => onClick(event.nativeEvent)}
    >
      {!noIcon && <kit.Icon char={glyph} />}
      {!App.isMobile && text}
    </kit.ButtonStyledLink>
  );
  const element = renderButton(options);
  element.addEventListener('click', onClick);
  return Object.assign(element, {
    position: App.isIOS && isPushedPage ? ('left' as const) : ('right' as const),
    component,
    headerButton: component,
  });
}

function renderButton(options: AdminButtonOptions): HTMLAnchorElement {
  const { kind, className, link, text, glyph, glyphClass, noIcon, asButton, iconFirst } = options;
  // If the link contains a button, the button takes the focus instead.
  const role = asButton ? { tabindex: -1 } : { role: 'button', tabindex: 0 };
  const element = domUtil.createEl('a', className, null, { href: sanitizeURL(link), ...role });
  element.style.cursor = 'pointer';
  if (asButton) {
    const attributes = { type: 'button', 'aria-label': text || null, 'aria-hidden': text ? null : true };
    const classes = `we-icon header-button-${kind} ${glyphClass}`;
    createTextEl('button', classes, noIcon ? '' : glyph, attributes, element);
    return element;
  }
  element.append(text);
  if (noIcon) return element;
  const icon = createTextEl('span', `we-icon ${glyphClass}`, glyph, { 'aria-hidden': true });
  if (iconFirst) element.prepend(icon, ' ');
  else element.append(' ', icon);
  return element;
}
