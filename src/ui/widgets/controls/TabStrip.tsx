/** A row of tabs. The caller keeps track of the selected one. */
import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { ThemeColors } from '../../theme/palette';
import { getClickProps } from '../dialog/focusTraps';

export interface Tab<T> {
  renderTabContent?: (isActive: boolean, index: number) => ReactNode;
  /** Passed to `onTabSelect`. */
  data?: T;
}

interface TabStripProps<T> {
  tabs?: Tab<T>[];
  selectedIndex?: number;
  onTabSelect?: (index: number, data?: T) => void;
}

/**
 * Arrow keys move the focus between tabs; Enter selects one. Selecting on focus would not work, since the tab's
 * content may take the focus.
 */
function focusNeighbor(event: KeyboardEvent<HTMLElement>) {
  const tab = event.target as Element;
  const neighbors: Partial<Record<string, Element | null>> = {
    ArrowLeft: tab.previousElementSibling,
    ArrowRight: tab.nextElementSibling,
  };
  const neighbor = tab.role === 'tab' && neighbors[event.key];
  if (!(neighbor instanceof HTMLElement)) return;
  event.preventDefault();
  neighbor.focus();
  showWholeTab(neighbor);
}

/** Width (px) of the neighbour that stays visible next to the tab. */
const NEIGHBOR_WIDTH = 64;

/** Scrolls a hidden tab into view, along with part of the next one. Scrolls only the strip, never the page. */
function showWholeTab(tab?: Element | null) {
  const strip = tab?.parentElement;
  if (!strip) return;
  const { left, right } = tab.getBoundingClientRect();
  const visible = strip.getBoundingClientRect();
  const hiddenLeft = Math.max(0, visible.left + NEIGHBOR_WIDTH - left);
  const hiddenRight = Math.max(0, right + NEIGHBOR_WIDTH - visible.right);
  strip.scrollLeft += hiddenRight || -hiddenLeft;
}

export function TabStrip<T>({ tabs = [], selectedIndex = -1, onTabSelect }: TabStripProps<T>) {
  const strip = useRef<HTMLUListElement>(null);
  useEffect(() => {
    // A page that Back restores is not in the document yet.
    const frame = requestAnimationFrame(() => showWholeTab(strip.current?.children[selectedIndex]));
    return () => cancelAnimationFrame(frame);
  }, [selectedIndex]);

  return (
    <StyledTabs ref={strip} role={tabs.length ? 'tablist' : undefined} onKeyDown={focusNeighbor}>
      {tabs.map(({ renderTabContent, data }, index) => {
        const isActive = index === selectedIndex;
        return (
          <StyledTab
            // biome-ignore lint/suspicious/noArrayIndexKey: a tab is its place in the row
            key={index}
            className={isActive ? 'active' : undefined}
            role="tab"
            aria-selected={isActive}
            {...getClickProps(() => onTabSelect?.(index, data))}
          >
            {renderTabContent?.(isActive, index)}
          </StyledTab>
        );
      })}
    </StyledTabs>
  );
}

export const StyledTabs = styled.ul`
  display: flex;
  margin: 0;
  padding: 0;
  overflow-x: auto;
  list-style: none;
`;

export const StyledTab = styled.li`
  display: inline-flex;
  flex: none;
  align-items: center;
  justify-content: center;
  height: 45px;
  padding: 0 10px;
  border-right: 1px solid ${ThemeColors.hairline};
  border-bottom: 3px solid ${ThemeColors.borderSolid};
  background: ${ThemeColors.backgroundPrimary};
  color: ${ThemeColors.textTertiary};
  font-weight: 500;
  cursor: pointer;

  &.active {
    border-bottom-color: ${({ theme }) => theme.colors?.clientPrimaryA11y ?? ThemeColors.blue};
    color: ${ThemeColors.black};
  }

  .mouse &:hover {
    color: ${ThemeColors.black};
  }

  &:focus {
    z-index: 1;
  }

  &:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }
`;
