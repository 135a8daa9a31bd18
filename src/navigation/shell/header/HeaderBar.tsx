/** The bar at the top of a page: back or navigation button, logo, title and the page's own buttons. */
import {
  createElement,
  Fragment,
  type HTMLAttributes,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
} from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { Icon, IconStyled } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { getHeaderLogoSize } from '~/ui/theme/headerLogoSize';
import { useThemeStore } from '~/ui/theme/ThemeProvider';
import { classNames } from '~/ui/util/classNames';
import { ButtonStyled, ButtonStyledLink } from '~/ui/widgets/controls/Button';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { getBranchDisplayName } from '../../router/pageTitles';
import { getHeaderLogo } from './headerLogo';
import { makeHomeLink } from './homeLink';
import './desktopFrame.css';

/**
 * The return value is ignored, so async functions fit as well.
 */
type Handler = (event: MouseEvent<HTMLElement>) => unknown;

/**
 * Other attributes of a div are passed on to the container. The title is redefined because it is
 * the visible heading here, not the tooltip attribute.
 */
export interface HeaderBarProps extends Omit<HTMLAttributes<HTMLDivElement>, 'title'> {
  title?: string;
  /**
   * Both lists may be left out. Their elements are shown in the given order, the left ones after
   * the navigation button and the right ones before it.
   */
  left?: ReactElement[];
  right?: ReactElement[];
  /**
   * A handler is what makes its button appear, but the platform has the last word: the web shows
   * none of the three buttons.
   */
  onOpenSidebar?: Handler;
  onOpenMenu?: Handler;
  onBack?: Handler;
  /** Text of the back button; "Back" by default. */
  backLabel?: string;
  withLogo?: boolean;
  /** Shows a badge on the navigation button. */
  hasUnreads?: boolean;
  /** Replaces the bar's entire content. */
  children?: ReactNode;
}

/**
 * The header keeps no state of its own. Which buttons appear follows from the handlers and the
 * platform alone, so callers can pass all handlers everywhere.
 */
export function HeaderBar({
  title,
  left,
  right,
  onOpenSidebar,
  onOpenMenu,
  onBack,
  backLabel,
  withLogo,
  hasUnreads,
  children,
  className,
  ...rest
}: HeaderBarProps) {
  // On the web this is false even if there is a handler; going back is left to the browser there.
  const canGoBack = !App.isWeb && !!onBack;
  // Built once, but placed on the left on Android and on the right on iOS.
  const sidebarButton = !App.isWeb && onOpenSidebar && (
    <SidebarButton hasUnreads={hasUnreads} onClick={onOpenSidebar} />
  );
  // Used on Android only. The other platforms never place it, even if onOpenMenu is given.
  const menuButton = onOpenMenu && (
    <IconButton
      className="header-button-menu"
      char={IconChar.verticalEllipsis}
      label={we.i18n.get('menu.title')}
      onClick={onOpenMenu}
    />
  );
  // The className comes after the other attributes, so that the fixed classes are kept and the one
  // of the caller is added. Children replace the content unless they are null or undefined. On
  // Android the sidebar button gives way to the back button; on iOS both are visible, on opposite
  // sides.
  return (
    <HeaderContainer {...rest} className={classNames('header-container', withLogo && 'with-logo', className)}>
      <div className="header-body">
        {children ?? (
          <>
            <div className="header-left-container">
              {canGoBack && <BackButton label={backLabel} onClick={onBack} />}
              {App.isAndroid && !canGoBack && sidebarButton}
              {toNodes(left)}
              {withLogo && <HeaderLogo />}
              {withLogo && !App.isMobile && <BrandName />}
            </div>
            {title && <HeaderTitle title={title} />}
            <div className="header-right-container actions">
              {toNodes(right)}
              {App.isAndroid ? menuButton : sidebarButton}
            </div>
          </>
        )}
      </div>
    </HeaderContainer>
  );
}

/** Passes the elements as separate children, which need no keys because their order never changes. */
const toNodes = (elements: ReactElement[] = []) => createElement(Fragment, null, ...elements);

export const HeaderTitle = ({ title }: { title: string }) => (
  <HeaderTitleStyled className="header-title">{title}</HeaderTitleStyled>
);

/**
 * The dot has no text, so the label has to tell screen readers about unread items.
 */
const SidebarButton = ({ hasUnreads, onClick }: { hasUnreads?: boolean; onClick: Handler }) => (
  <IconButton
    className="header-button-sidebar"
    char={IconChar.menu}
    label={we.i18n.get(hasUnreads ? 'sidebar.title.with-unreads' : 'sidebar.title')}
    onClick={onClick}
  >
    {hasUnreads && <UnreadDot />}
  </IconButton>
);

/**
 * With the label "News", Android shows the arrow and "News", while iOS shows the word alone.
 * Without a label, iOS shows its icon and the default text, and Android the arrow alone, which is
 * why the aria-label is set in any case.
 */
function BackButton({ label, onClick }: { label?: string; onClick: Handler }) {
  const text = we.i18n.get('back');
  return (
    <BackButtonStyled
      type="button"
      className="header-button-back"
      aria-label={label || text}
      onClick={onClick}
    >
      {App.isAndroid ? <AndroidArrow className="we-icon" /> : !label && <Icon name="backIOS" />}
      {label || (!App.isAndroid && text)}
    </BackButtonStyled>
  );
}

/**
 * React passes the image to makeHomeLink when it is attached. As the function is the same on each
 * render, the link is not set up again every time. The image is hidden from screen readers, hence
 * the empty alt text.
 */
function HeaderLogo() {
  const { width, height } = getHeaderLogoSize(App);
  return (
    <HeaderLogoStyled
      ref={makeHomeLink}
      className="header-logo"
      src={getHeaderLogo(useThemeStore())}
      alt=""
      aria-hidden
      style={{ height, maxWidth: width }}
    />
  );
}

/** Empty for branches whose logo already contains their name. */
function BrandName() {
  // Without a name no element is rendered, so no empty gap remains beside the logo.
  const name = getBranchDisplayName();
  return name ? <BrandNameStyled className="header-brand-name">{name}</BrandNameStyled> : null;
}

/**
 * The rules that start with .ios, .mobile or .mouse depend on classes of an ancestor. In the iOS
 * grid the outer columns share the free space equally, which centres the title, and they never get
 * narrower than their buttons, so a long title shrinks first. The fixed third column keeps the
 * right buttons in place when there is no title. An empty left container is hidden, because the
 * gap beside it would shift the title.
 */
const HeaderContainer = styled.div`
  flex: none;
  color: inherit;
  font: var(--font-text);

  .header-body {
    display: flex;
    align-items: center;
    gap: 8px;
    height: var(--top-bar-height);
    padding: 0 16px;
  }

  .header-left-container,
  .header-right-container {
    display: flex;
    flex: none;
    align-items: center;
    gap: 4px;
  }

  .header-right-container {
    margin-left: auto;
  }

  .we-icon {
    font-size: 24px;
  }

  .header-button-sidebar {
    position: relative;
  }

  /* Several coloured backgrounds side by side would be too prominent. */
  ${ButtonStyled}:not(:has(.button-text)),
  .mobile & ${ButtonStyledLink} {
    padding: 0;
    border: none;
    background: none;
    color: inherit;
  }

  .mouse & :is(${ButtonStyled}, ${ButtonStyledLink}):hover {
    opacity: 0.8;
  }

  /* Aligns the icon, not its round background, with the page's text. */
  .header-left-container > button:first-child {
    margin-left: -8px;
  }

  .header-right-container > :is(button, a):last-child {
    margin-right: -8px;
  }

  .mobile & .header-left-container:empty {
    display: none;
  }

  /* iOS centres the title on the screen, as far as the buttons on both sides allow. */
  .ios &:has(.header-button-back, .header-button-close) .header-body {
    display: grid;
    grid-template-columns: minmax(max-content, 1fr) minmax(0, auto) minmax(max-content, 1fr);
  }

  .ios &:has(.header-button-back, .header-button-close) .header-right-container {
    grid-column: 3;
  }

  .mobile & {
    padding-top: var(--custom-safe-area-inset-top, 0px);
    box-shadow: inset 0 -1px var(--hairline);
    background: var(--card);
    color: var(--text);
  }
`;

/**
 * Without the zero min-width a flex item would not get narrower than its text, and a long title
 * would push the buttons out instead of ending in an ellipsis.
 */
const HeaderTitleStyled = styled.h1`
  overflow: hidden;
  flex: 1 1 0;
  min-width: 0;
  font-size: 17px;
  font-weight: 650;
  line-height: 24px;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

/**
 * The minimum size keeps the button easy to hit when it shows just an arrow.
 */
const BackButtonStyled = styled.button`
  display: inline-flex;
  align-items: center;
  justify-content: center;
  gap: 4px;
  min-width: 40px;
  height: 40px;
  border-radius: 20px;
  font-size: 16px;
  font-weight: 500;

  .ios & {
    color: var(--branch-dark);
  }
`;

/**
 * Uses the type size of the page title, so that both look alike side by side.
 */
const BrandNameStyled = styled.span`
  overflow: hidden;
  font-size: 17px;
  font-weight: 650;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

/** Set with CSS: as text it would be the digit one and part of the button's label. */
const AndroidArrow = styled(IconStyled)`
  &::before {
    content: '${IconChar.backAndroid}';
  }
`;

/**
 * Positioned relative to the sidebar button, which HeaderContainer makes the reference with
 * position: relative. The border has the colour of the bar and so separates the dot from the icon.
 */
const UnreadDot = styled.span`
  position: absolute;
  top: 6px;
  left: 24px;
  width: 11px;
  height: 11px;
  border: 2px solid var(--card);
  border-radius: 50%;
  background: var(--red);
`;

/**
 * The height and the largest width come from HeaderLogo. A wide logo that reaches this limit is
 * scaled down inside its box instead of being distorted, and it stays aligned to the left.
 */
const HeaderLogoStyled = styled.img`
  display: block;
  width: auto;
  min-width: 28px;
  object-fit: contain;
  object-position: left;
`;
