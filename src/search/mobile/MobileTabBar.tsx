/** The tabs at the top of the phone's search results. */
import { useEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { scrollToPageTop } from '~/ui/util/ui/scrolling';
import { StyledTab, TabStrip } from '~/ui/widgets/controls/TabStrip';
import { resultTabs } from '../results/resultTabs';

interface MobileTabBarProps {
  tabs: { key: string; label: string }[];
  activeTab: string;
  setActiveTab: (key: string) => void;
}

export function MobileTabBar({ tabs, activeTab, setActiveTab }: MobileTabBarProps) {
  // Callers use keys and TabStrip uses indexes, so this component converts both ways. An unknown
  // key gives -1.
  const selectedIndex = tabs.findIndex(({ key }) => key === activeTab);
  // Starts with the first selection, so that mounting does not scroll the page.
  const shownIndex = useRef(selectedIndex);

  useEffect(() => {
    // Scrolls only on a real change of tab. The ref is updated without another render.
    if (shownIndex.current === selectedIndex) return;
    shownIndex.current = selectedIndex;
    void scrollToPageTop();
  }, [selectedIndex]);

  return (
    <BarStyled className="header-wrapper">
      <TabStrip
        tabs={tabs.map(({ label }) => ({ renderTabContent: () => label }))}
        selectedIndex={selectedIndex}
        onTabSelect={index => setActiveTab(tabs[index].key)}
      />
    </BarStyled>
  );
}

/**
 * Rows scroll beneath the sticky bar, so it needs its own background and z-index. Tabs grow to
 * fill the width but do not shrink below their labels.
 */
const BarStyled = styled.div`
  ${resultTabs}
  position: sticky;
  z-index: 1;
  top: 0;
  background: var(--card);

  ${StyledTab} {
    flex: 1 0 auto;
  }
`;
