/** The menu as a bar above the page on desktops. Entries that do not fit are on further pages of the bar. */
import { type FocusEvent, type MouseEvent, useEffect, useLayoutEffect, useState } from 'react';
import { styled } from 'styled-components';
import { debounce } from '~/ui/util/common';
import { desktopNavTheme } from '../menus/desktopNavTheme';
import { MenuManager } from '../menus/MenuManager';
import { MegaMenuNavigation } from './megaMenu/MegaMenuNavigation';
import { MegaMenuRootList } from './megaMenu/MegaMenuRootList';
import { type MenuPage, measurePages } from './megaMenu/measurePages';
import { useRootMenuItems } from './megaMenu/menuLists';

/** In px. Reserved for the links that turn the pages. */
const MARGIN = 40;
const RESIZE_DELAY = 200;

function useWindowWidth(): number {
  const [width, setWidth] = useState(window.innerWidth);
  useEffect(() => {
    const update = debounce(() => setWidth(window.innerWidth), RESIZE_DELAY);
    window.addEventListener('resize', update);
    return () => window.removeEventListener('resize', update);
  }, []);
  return width;
}

/** Keeps the entries in sync with the side menu's copy of the menu, for example their unread counts. */
function useFreshMenu() {
  useEffect(() => {
    const refresh = () => void MenuManager.fetchRootMenuItem().catch(() => undefined);
    we.authMgr.on('menuChanged', refresh);
    return () => we.authMgr.off('menuChanged', refresh);
  }, []);
}

export function MegaMenu({ initialActiveMenuItemId }: { initialActiveMenuItemId?: string }) {
  const items = useRootMenuItems();
  const windowWidth = useWindowWidth();
  const [bar, setBar] = useState<HTMLElement | null>(null);
  const [pages, setPages] = useState<MenuPage[]>([]);
  const [wantedPage, setPage] = useState(0);
  useFreshMenu();

  // biome-ignore lint/correctness/useExhaustiveDependencies: entries and window change what there is to measure.
  useLayoutEffect(() => {
    if (!bar) return;
    const widths = Array.from(bar.querySelectorAll('.root-list > li'), getWidth);
    setPages(measurePages(widths, getWidth(bar) - MARGIN));
  }, [bar, items, windowWidth]);

  const page = Math.max(0, Math.min(wantedPage, pages.length - 1));
  const turn = (step: number) => (event: MouseEvent) => {
    event.preventDefault();
    setPage((page + step + pages.length) % pages.length);
  };
  /**
   * Turns to the page of the entry that got keyboard focus. Not for the mouse: the entry would move before the click
   * ends.
   */
  const showFocused = ({ target }: FocusEvent) => {
    if (!target.matches(':focus-visible')) return;
    const entries = [...(bar?.querySelectorAll('.root-list > li') ?? [])];
    const index = entries.findIndex(entry => entry.contains(target));
    if (index >= 0) setPage(pages.findLastIndex(({ index: first }) => first <= index));
  };

  return (
    <BarStyled
      id="mega-menu"
      ref={setBar}
      aria-label={we.i18n.get('sidebar.title')}
      onFocus={showFocused}
      $offset={Math.round(pages[page]?.x ?? 0)}
    >
      <div className="window">
        <MegaMenuRootList initialActiveMenuItemId={initialActiveMenuItemId} />
      </div>
      {pages.length > 1 && <MegaMenuNavigation prevBtnHandler={turn(-1)} nextBtnHandler={turn(1)} />}
    </BarStyled>
  );
}

const getWidth = (element: Element) => element.getBoundingClientRect().width;

const BarStyled = styled.nav<{ $offset: number }>`
  position: fixed;
  z-index: 102;
  top: var(--top-bar-height);
  right: 0;
  left: 0;
  width: 95%;
  max-width: 1300px;
  height: 55px;
  margin: 0 auto;
  background: ${desktopNavTheme.white};

  .desktop.with-background-image & {
    width: 80%;
    max-width: 1360px;
  }

  /* The background covers the full window width. */
  &::before {
    position: absolute;
    z-index: -1;
    top: 0;
    left: 50%;
    width: 100vw;
    height: 100%;
    background: inherit;
    box-shadow: ${desktopNavTheme.navBoxShadow};
    /* No shadow on the header above. */
    clip-path: inset(0 0 -8px);
    content: '';
    transform: translateX(-50%);
  }

  /* Unlike "hidden", "clip" also prevents scrolling by focus. */
  .window {
    height: 100%;
    overflow-x: clip;
  }

  .root-list {
    margin-left: ${({ $offset }) => -$offset}px;
    transition: ${desktopNavTheme.transition('margin-left')};
  }

  .loader.relative {
    height: 100%;
    padding: 0;
  }
`;
