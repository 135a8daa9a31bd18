/** A link to another page of the app. */
import type { AnchorHTMLAttributes, MouseEvent, Ref } from 'react';

/**
 * Renders an anchor that navigates within the app when clicked instead of loading its address; an
 * `onClick` from the caller replaces this entirely, including `preventDefault`.
 */
interface InternalLinkProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  href: string;
  ref?: Ref<HTMLAnchorElement>;
}

export function InternalLink({ href, onClick, children, ...rest }: InternalLinkProps) {
  const navigate = (event: MouseEvent) => {
    event.preventDefault();
    NavigationMgr.goTo(href);
  };
  return (
    <a {...rest} href={href} onClick={onClick ?? navigate}>
      {children}
    </a>
  );
}
